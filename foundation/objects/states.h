#pragma once

#include <string>

namespace Kelvane::ObjectModel {

// One state of a small state machine.
class IStateBase {
public:
    virtual ~IStateBase() = default;
    virtual const std::string& Name() const = 0;
    virtual void Begin() = 0;
    virtual void End() = 0;
    virtual void Update() {} // called by the state's owner, if at all
};

template <class T> class IState : public IStateBase {
public:
    virtual T& Context() const = 0; // what the state belongs to
};

template <class T> class IStateContext {
public:
    virtual ~IStateContext() = default;
    virtual T& CurrentState() const = 0;
    virtual void ChangeState(T& newState) = 0;
};

} // namespace Kelvane::ObjectModel

namespace Kelvane {
using namespace ObjectModel;
}
