/*
 * Registers the sound references of AudioDatabase with the engine's field system, after the fields
 * of its base. The list follows the order of the header, which makes the two easy to compare.
 */
#include "game/audio/audio_database.h"

#include "engine/fields.h"

void AudioDatabase::Describe(engine::Fields<AudioDatabase>& fields) {
    fields.Base<Asset>();
    // Each entry is a pointer to member: a sound renamed or removed in the header breaks the build
    // here, but one that is added there and forgotten here does not.
    fields.Add<&AudioDatabase::CommonUIEnter, &AudioDatabase::CommonUIConfirm,
               &AudioDatabase::CommonUICancel, &AudioDatabase::CommonNPCInteractive,
               &AudioDatabase::ActiveStyle, &AudioDatabase::ChangeValue,
               &AudioDatabase::InterWithMachineLab, &AudioDatabase::InstallTechUp,
               &AudioDatabase::ShieldBtnPress, &AudioDatabase::UIProcessBar,
               &AudioDatabase::WindowOpens, &AudioDatabase::WindowCloses, &AudioDatabase::Toast,
               &AudioDatabase::Pay, &AudioDatabase::TerminalSwitchPress,
               &AudioDatabase::TerminalCharge, &AudioDatabase::TerminalEyeSpark,
               &AudioDatabase::TerminalBatterySync, &AudioDatabase::TerminalBatteryBreak,
               &AudioDatabase::HeavyGunner_MGMax, &AudioDatabase::HeavyGunner_EngineFloat,
               &AudioDatabase::SpiderJump, &AudioDatabase::SpiderHitGround,
               &AudioDatabase::SmallSpider, &AudioDatabase::BomberRotor,
               &AudioDatabase::BomberReflectWall, &AudioDatabase::BomberDropBomb,
               &AudioDatabase::BomberUAV02Move, &AudioDatabase::BomberUAV02Fire,
               &AudioDatabase::DominatorGroundSmoke, &AudioDatabase::DominatorJet>();
}
