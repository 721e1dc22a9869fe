/*
 * Describes a loot box's reward as plain values, so that one variant can hold either kind or
 * nothing and be compared whole.
 */
#pragma once

#include "data/definitions/enums.h"

#include <cstdint>
#include <variant>

struct CurrencyLootData {
    int Number = 0;
    ZoDirovu::CurrencyType LootType{};

    // Replaces both fields; the old number isn't added to.
    void UpdateCurrencyNum(int num, ZoDirovu::CurrencyType currencyType) {
        *this = {num, currencyType};
    }
    bool operator==(const CurrencyLootData&) const = default;
};

struct EquipmentLootData {
    uint32_t GearId = 0;

    bool operator==(const EquipmentLootData&) const = default;
};

// What a box holds; {} is nothing.
using LootData = std::variant<std::monostate, CurrencyLootData, EquipmentLootData>;
