#pragma once

#include "engine/component.h"

#include <map>
#include <vector>

// A control's place in its touch group. While one control of a group is held the others are
// switched off, so that one thumb never works two of them.
class GroupElement {
public:
    static constexpr int DefaultGroupId = -1; // of controls that belong to no group

    GroupElement(int groupId, std::vector<engine::Ref<engine::Component>> components);
    GroupElement(const GroupElement&) = delete;
    ~GroupElement();

    void ToggleElementInSameGroup(bool isOn) const; // the others

private:
    static inline std::map<int, std::vector<GroupElement*>> m_groupIdToElements;

    int m_groupId;
    std::vector<engine::Ref<engine::Component>> m_components;
};
