/*
 * Decides which widgets are visible from shared records, one per owner, with the base usage
 * underneath. A change of either ends in ApplyUsage, which hides everything and then shows what
 * the latest record asks for.
 */
#include "ui/framework/widget.h"

namespace Kelvane::UI {

void Widget::SetBaseUsage(Usage config) {
    m_base = std::move(config);
    ApplyUsage();
}

void Widget::ConfigureUsage(const engine::Component& owner, Usage config) {
    // An owner that configures again moves to the top instead of getting a second record.
    Forget(owner);
    m_usageConfigs.push_back({&owner, std::move(config)});
    ApplyUsage();
}

void Widget::RevertUsage(const engine::Component& owner) {
    Forget(owner);
    ApplyUsage();
}

void Widget::Forget(const engine::Component& owner) {
    std::erase_if(m_usageConfigs, [&](const Record& record) { return record.owner == &owner; });
}

void Widget::ApplyUsage() {
    std::erase_if(m_usageConfigs, [](const Record& record) { return !record.owner; });
    ConfigureWidgetUsageImpl(m_usageConfigs.empty() ? m_base : m_usageConfigs.back().usage);
}

void Widget::ConfigureWidgetUsageImpl(const Usage& config) {
    for (Widget* widget : All()) widget->ToggleVisible(false);
    if (!config) return;

    if (config->RequestWidget)
        for (const auto& widget : *config->RequestWidget)
            if (widget) widget->ToggleVisible(true);
    // Sets each widget anew, so what the first list has shown is undone, even by an empty list.
    if (config->RequestWidgetTypes)
        for (Widget* widget : All())
            widget->ToggleVisible(
                std::ranges::count(*config->RequestWidgetTypes, &widget->Class()));
}

} // namespace Kelvane::UI
