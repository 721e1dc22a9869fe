/*
 * Registers the interface manager and its pause, settings and continue windows with the engine in
 * one call.
 */
#include "ui/register.h"

#include "ui/manager/continue_menu.h"
#include "ui/manager/pause_window.h"
#include "ui/manager/setting_window.h"
#include "ui/manager/ui_manager.h"

void RegisterManager() {
    engine::RegisterClasses<UIManager, PauseWindow, DefaultPauseWindow, SettingWindow,
                            ContinueMenu>();
}
