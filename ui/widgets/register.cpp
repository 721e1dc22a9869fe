/*
 * Makes the widget classes known to the engine in a single call, with related classes grouped
 * together.
 */
#include "ui/register.h"

#include "ui/widgets/anim_relays.h"
#include "ui/widgets/basic_single_button.h"
#include "ui/widgets/custom_toggle.h"
#include "ui/widgets/scroll_widgets.h"
#include "ui/widgets/small_components.h"
#include "ui/widgets/tag_button.h"
#include "ui/widgets/ui_effect_obj.h"

void RegisterWidgets() {
    engine::RegisterClasses<CustomButton, TMPButton, BasicTagButton, ModuleTagButton,
                            TagButtonManager, CustomToggle>();
    engine::RegisterClasses<BasicSingleButton, EventSingleButton, MachineLabUIButton,
                            SingleButtonWithTextColorChange, FixTalentPoolTagButton>();
    // The three classes of scroll_widgets.h.
    engine::RegisterClasses<CustomScrollBar, ScrollTriangle, PlayerChoiceBoxSelfAdjust>();
    // ContentSizeFitterInt and StyleManager add nothing to their bases, yet are registered as
    // types of their own, like the rest of small_components.h.
    engine::RegisterClasses<CustomDialogOptionBtn, DialogueChoiceBox, DialogueContainer,
                            CustomDropDown, AnimEventClose, ContentSizeFitterInt, ClickPosParticle,
                            StyleButton, StyleManager>();
    // Both halves of an effect: the object that waits for the end and the relay that reports it.
    engine::RegisterClasses<UIEffectObj, UIEffectAnimEvent>();
    engine::RegisterClasses<BoxUIAnimEvent, RandomPAbAnim, MerchantUIAnimEffect,
                            UI_RoomCompleteTip_AnimEvent>();
}
