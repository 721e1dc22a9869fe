#pragma once

#include "ui/framework/views.h"

#include <optional>

// Shows one piece of equipment, or none.
class IGearDataView : public Kelvane::IDataView<std::optional<uint32_t>> {
public:
    std::optional<uint32_t> GearId() const { return ViewData(); }
};

template <class Base = engine::Component>
using GearDataView = Kelvane::DataView<std::optional<uint32_t>, Base, IGearDataView>;
