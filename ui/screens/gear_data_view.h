/*
 * Ties a view's optional equipment id to the questions whether the piece is known and installed,
 * on top of whatever base class the view needs.
 */
#pragma once

#include "ui/framework/views.h"

#include <optional>

// Shows one piece of equipment, or none.
class IGearDataView : public Kelvane::IDataView<std::optional<uint32_t>> {
public:
    static constexpr float massDisplayReduceParam = 1000; // kilograms are shown as tons

    static bool IsKnown(std::optional<uint32_t> id);
    static bool IsOnTheMecha(std::optional<uint32_t> id);
    std::optional<uint32_t> GearId() const { return ViewData(); }
};

template <class Base = engine::Component>
class GearDataView : public Kelvane::DataView<std::optional<uint32_t>, Base, IGearDataView> {
public:
    // No id is invalid as well, since IsKnown() is false for it.
    bool ValidateData(const std::optional<uint32_t>& id) const override {
        return IGearDataView::IsKnown(id);
    }
};
