#include "ui/framework/widget.h"

namespace Kelvane::UI {

void Widget::SetBaseUsage(Usage config) {
    m_base = std::move(config);
    if (m_usageConfigs.empty()) ConfigureWidgetUsageImpl(m_base);
}

void Widget::ConfigureUsage(Usage config) {
    m_usageConfigs.push_back(std::move(config));
    ConfigureWidgetUsageImpl(m_usageConfigs.back());
}

void Widget::RevertUsage() {
    if (!m_usageConfigs.empty()) m_usageConfigs.pop_back();
    ConfigureWidgetUsageImpl(m_usageConfigs.empty() ? m_base : m_usageConfigs.back());
}

void Widget::ConfigureWidgetUsageImpl(const Usage& config) {
    for (Widget* widget : All()) widget->ToggleVisible(false);
    if (!config) return;

    if (config->RequestWidget)
        for (const auto& widget : *config->RequestWidget)
            if (widget) widget->ToggleVisible(true);
    if (config->RequestWidgetTypes)
        for (Widget* widget : All())
            widget->ToggleVisible(
                std::ranges::count(*config->RequestWidgetTypes, &widget->Class()));
}

} // namespace Kelvane::UI
