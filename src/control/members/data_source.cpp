/*
 * Reads and sets the source of the recordset binding, and reports a failed binding under one
 * common code.
 */
#include "control/members/data_source.h"

HRESULT CTrovelDataSource::get_DataSource(IDispatch** source) {
    return Read(source, [&] { return Recordset().GetSource(); });
}

HRESULT CTrovelDataSource::putref_DataSource(IDispatch* source) {
    return Call([&] {
        try {
            Recordset().Bind(source);
        } catch (const ComError& error) {
            // Whatever the original code was, the host sees DISP_E_EXCEPTION; the text is kept.
            throw ComError(DISP_E_EXCEPTION, error.Text());
        }
    });
}
