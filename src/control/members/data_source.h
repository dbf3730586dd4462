// The members by which the control shows the records of a database.
#pragma once

#include "control/members/members.h"
#include "exchange/recordsets/recordset_binding.h"

// Holds no binding itself: a derived class supplies it through Recordset, and the members work on
// that one object.
class CTrovelDataSource : public virtual CTrovelMembers {
public:
    STDMETHODIMP get_DataSource(IDispatch** source) override;
    // Hosts may assign with or without Set; both ways lead to the same binding.
    STDMETHODIMP put_DataSource(IDispatch* source) override { return putref_DataSource(source); }
    STDMETHODIMP putref_DataSource(IDispatch* source) override;

    PROPERTY(VARIANT_BOOL, DetectAddNew, Recordset().detectAddNew, Accept(Recordset().detectAddNew, value), Nothing)
    PROPERTY(VARIANT_BOOL, DetectDelete, Recordset().detectDelete, Accept(Recordset().detectDelete, value), Nothing)

protected:
    // Returns a reference, so a binding must exist whenever a member is called.
    virtual CRecordsetBinding& Recordset() = 0;
};
