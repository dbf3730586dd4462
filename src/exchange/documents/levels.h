// The element "Levels": how the chart words each unit, and a "Level" for each level of its time scale.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"

class CTimeAxis;

namespace documents {

void SaveLevels(DocumentText& document, CTimeAxis& time);
void LoadLevels(const CElementReader& element, CTimeAxis& time);

}  // namespace documents
