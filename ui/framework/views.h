#pragma once

#include "engine/scene_object.h"
#include "engine/signal.h"

#include <string>

namespace Kelvane {

namespace UI {

class IToggleVisible {
public:
    virtual ~IToggleVisible() = default;
    virtual void ToggleVisible(bool isVisible) = 0;
};

// Whether a view can be used. All of them hide while they can't.
class IToggleValidState {
public:
    virtual ~IToggleValidState() = default;
    virtual void ToggleValidState(bool isValid) = 0;
};

class IDataViewBase : public virtual IToggleVisible {};

// Shows a value.
template <class T> class IDataView : public IDataViewBase {
public:
    virtual const T& ViewData() const = 0;
    virtual void UpdateViewData(const T& data) = 0;
    virtual void RefreshView() = 0;
    virtual bool ValidateData(const T& data) const = 0;
};

// A component that shows a value: it stores what it is given, and a class only says how that looks.
//     class PriceView : public Kelvane::DataView<Price> {
//         void RefreshView() override { m_label->SetText(ToString(ViewData())); }
//     };
// Base is another component for it to stand on, such as a Panel or a button, View an interface with
// more than IDataView has.
template <class T, class Base = engine::Component, class View = IDataView<T>>
class DataView : public Base, public View {
public:
    const T& ViewData() const override { return m_viewData; }
    void UpdateViewData(const T& data) override {
        m_viewData = data;
        this->RefreshView();
    }
    bool ValidateData(const T&) const override { return true; }
    void ToggleVisible(bool isVisible) override { this->Object().SetActive(isVisible); }

private:
    T m_viewData{};
};

// What can be entered and left: windows and panels.
class IUIModuleSwitcher {
public:
    engine::Signal<> OnEnter;
    engine::Signal<> OnLeave;

    virtual ~IUIModuleSwitcher() = default;
    virtual std::string GetName() const = 0; // of its object
    virtual void Enter() = 0;
    virtual void Leave() = 0;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
