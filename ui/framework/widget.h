#pragma once

#include "foundation/objects/singletons.h"
#include "ui/framework/views.h"

#include <optional>

namespace Kelvane {

namespace UI {

class Widget;

// Which widgets are to be seen. Without any list: none.
struct WidgetUsageConfig {
    using Types = std::vector<const engine::ClassInfo*>;

    // Widgets of exactly these classes.
    template <class... T> static WidgetUsageConfig Of() {
        return {.RequestWidgetTypes = Types{&engine::ClassOf<T>()...}};
    }

    std::optional<std::vector<engine::Ref<Widget>>> RequestWidget;
    std::optional<Types> RequestWidgetTypes; // when there is one, it alone decides

    bool operator==(const WidgetUsageConfig&) const = default;
};

// What stays on the screen around the play field: the pause button, counters, the small map. Which
// ones are shown follows the latest record of those who have placed one, an open window or a
// battle; without any, the base record.
class Widget : public SelfCollectionMono<Widget>,
               public IToggleValidState,
               public virtual IToggleVisible {
public:
    void ToggleVisible(bool isVisible) override { Object().SetActive(isVisible); }
    void ToggleValidState(bool isValid) override { ToggleVisible(isValid); }

    using Usage = std::optional<WidgetUsageConfig>; // none hides every widget

    static void SetBaseUsage(Usage config);
    // One for each owner, with whom it ends.
    static void ConfigureUsage(const engine::Component& owner, Usage config);
    static void RevertUsage(const engine::Component& owner);

private:
    struct Record {
        engine::Ref<const engine::Component> owner;
        Usage usage;
    };

    static void Forget(const engine::Component& owner);
    static void ApplyUsage();
    static void ConfigureWidgetUsageImpl(const Usage& config);

    static inline Usage m_base;
    static inline std::vector<Record> m_usageConfigs;
};

} // namespace UI

using namespace UI;

} // namespace Kelvane
