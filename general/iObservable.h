#pragma once

#include "platform/core/value.h"

namespace general {

// Who wants to hear of changes, and who tells of them. Both do nothing by themselves: what the key
// and the data mean is for those to say who fill them.
class iObserver {
public:
    virtual ~iObserver() = default;
    virtual void obsUpdate(const core::Value & /*varDatos*/ = 0) {}
};

class iObservable {
public:
    virtual ~iObservable() = default;
    virtual void addObserver(iObserver & /*obs*/, const QString & /*strClave*/) {}
    virtual void deleteObserver(iObserver & /*obs*/, const QString & /*strClave*/) {}
    virtual void deleteObservers() {}
    virtual int countObserver() const { return 0; }
    virtual void setChanged() {}
    virtual void clearChanged() {}
    virtual bool hasChanged() const { return false; }
    virtual void notifyObservers(const core::Value & /*varDatos*/ = 0) {}
};

} // namespace general
