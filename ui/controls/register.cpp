/*
 * Makes the control components known to the engine, grouped by what they belong to. A new control
 * of this folder has to be added to one of the lists.
 */
#include "ui/register.h"

#include "ui/controls/action_buttons.h"
#include "ui/controls/input_modules.h"
#include "ui/controls/key_caption.h"
#include "ui/controls/key_row.h"
#include "ui/controls/mouse_follow.h"
#include "ui/controls/player_sticks.h"
#include "ui/controls/stick_cursor.h"
#include "ui/controls/touch_feel.h"
#include "ui/controls/ui_event_listener.h"
#include "ui/controls/virtual_button.h"
#include "ui/controls/virtual_button_cooldown_gauge.h"
#include "ui/controls/virtual_cursor_manager.h"
#include "ui/controls/virtual_dpad_manager.h"

void RegisterControls() {
    // TouchFeel stands beside VirtualButton, which adds one to its own object in MakeLook().
    engine::RegisterClasses<VirtualButton, VirtualButtonCooldownGauge, TouchFeel,
                            VirtualDPadManager>();
    engine::RegisterClasses<SkillCooldownGauge, DissHeatCooldownGauge>();
    engine::RegisterClasses<DissHeatButton, InteractiveButton, CancelSkillButton,
                            ToggleAutoAimButton, SwitchWeaponButton>();
    // SkillStick itself is left out: its RelativeEquipmentSlot() is pure, so only the classes that
    // name a slot can be created.
    engine::RegisterClasses<MovementJoystick, FiringJoystick, ArmorSkillStick, EngineSkillStick>();
    engine::RegisterClasses<StandardInputModule, VirtualCursorInputModule, VirtualCursorManager,
                            UIEventListener, StickCursor, MouseFollow, KeyIconManager,
                            KeyRequest>();
    engine::RegisterClasses<KeyCaption, KeyText, KeyRow, Sight>();
}
