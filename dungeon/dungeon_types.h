#pragma once

#include <array>
#include <cstddef>

// The side of a room.
enum class DirOfDoor { Up, Down, Left, Right };

inline constexpr std::array k_allSides{DirOfDoor::Up, DirOfDoor::Down, DirOfDoor::Left,
                                       DirOfDoor::Right};

constexpr DirOfDoor Opposite(DirOfDoor side) { return DirOfDoor(int(side) ^ 1); }

// One for each side of a room, found by the side or by its number.
template <class T> struct PerSide : std::array<T, 4> {
    using std::array<T, 4>::operator[];
    constexpr T& operator[](DirOfDoor side) { return this->at(size_t(side)); }
    constexpr const T& operator[](DirOfDoor side) const { return this->at(size_t(side)); }
};

// A cell of the grid on which the rooms of a sub-level lie: x to the right, y upwards.
using GridCoord = std::array<int, 2>;

constexpr GridCoord CellBeside(GridCoord cell, DirOfDoor side) {
    constexpr PerSide<GridCoord> k_steps{{{{0, 1}, {0, -1}, {-1, 0}, {1, 0}}}};
    return {cell[0] + k_steps[side][0], cell[1] + k_steps[side][1]};
}

// How hard the waves are. It rises with the rooms that were cleared in a level.
enum class LevelOfWave { Lv1, Lv2, Lv3, Lv4 };
