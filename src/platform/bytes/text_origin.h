// Whether a text may name a file. Only a host's own text may: what comes with a document, a recordset or dropped data
// must not reach the disk.
#pragma once

enum class TextOrigin { Host, Data };
