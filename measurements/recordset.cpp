// Showing a recordset, beside reading its fields alone.
#include <cstdio>

#include "../tests/control/recordset_double.h"
#include "control/trovel.h"
#include "rounds.h"

namespace {

constexpr int Records = 100000, Fields = 5, Rounds = 5;

void ReadFields(CRecordsetDouble& source) {
    CRecordset recordset(*source.Own());
    // The field objects are fetched once and asked for their value again after every move, which
    // leaves the moves and the calls as the cost. The values themselves are dropped.
    std::vector<CDatabaseObject> fields = recordset.Fields();
    for (bool isThere = recordset.MoveFirst(); isThere; isThere = recordset.MoveNext()) {
        for (CDatabaseObject& field : fields) field.Call(L"Value");
    }
}

}  // namespace

int main() {
    OleInitialize(nullptr);
    const auto source =
        MakeObject<CRecordsetDouble>(true, std::vector<CRecordsetDouble::Field>(Fields, {L"Field", 202, 4}));
    for (int i = 0; i < Records; i++) {
        source->records.push_back({i, std::vector(Fields, CVariant(L"Task " + std::to_wstring(i)))});
    }
    const std::vector<double> times =
        BestTimes(Rounds, {Repeat([&] { ReadFields(*source.Get()); }), {[&]() -> Step {
                               const auto control = MakeObject<CTrovel>();
                               return [&, control](int) { control->put_DataSource(source.Get()); };
                           }}});
    // The last figure divides showing by reading: 200 ms against 100 ms prints as 2.0 times.
    printf("%d records of %d fields, milliseconds: reading %.0f, showing %.0f (%.1f times)\n", Records, Fields,
           times[0], times[1], times[1] / times[0]);
}
