/*
 * Keeps a shared table from group id to living elements, entered on construction and left on
 * destruction, through which one control switches the components of its group mates.
 */
#include "ui/controls/group_element.h"

GroupElement::GroupElement(int groupId, std::vector<engine::Ref<engine::Component>> components)
    : m_groupId(groupId), m_components(std::move(components)) {
    m_groupIdToElements[groupId].push_back(this);
}

GroupElement::~GroupElement() { std::erase(m_groupIdToElements[m_groupId], this); }

void GroupElement::ToggleElementInSameGroup(bool isOn) const {
    // Controls without a group share this id too, and would otherwise switch each other off.
    if (m_groupId == DefaultGroupId) return;
    for (const GroupElement* other : m_groupIdToElements[m_groupId])
        for (const auto& component : other->m_components)
            if (other != this && component) component->SetEnabled(isOn);
}
