/*
 * Declares an asset whose public fields each refer to one sound template, so a mistyped sound
 * fails to compile instead of failing in play. Describe has to list a new field too.
 */
#pragma once

#include "engine/content/asset.h"
#include "game/audio/sound_effect_obj.h"

// The sounds that code asks for by name: "AudioDatabase->CommonUIEnter".
class AudioDatabase : public engine::Asset {
    using Template = engine::Ref<SoundEffectObj>;

public:
    static void Describe(engine::Fields<AudioDatabase>& fields);

    // A reference may stay empty: PlaySEWithOverride returns null for an empty template.
    Template CommonUIEnter, CommonUIConfirm, CommonUICancel, CommonNPCInteractive;
    Template ActiveStyle, ChangeValue, InterWithMachineLab, InstallTechUp, ShieldBtnPress;
    Template UIProcessBar, WindowOpens, WindowCloses, Toast, Pay;
    Template TerminalSwitchPress, TerminalCharge, TerminalEyeSpark, TerminalBatterySync;
    Template TerminalBatteryBreak;
    Template HeavyGunner_MGMax, HeavyGunner_EngineFloat;
    Template SpiderJump, SpiderHitGround, SmallSpider;
    Template BomberRotor, BomberReflectWall, BomberDropBomb, BomberUAV02Move, BomberUAV02Fire;
    Template DominatorGroundSmoke, DominatorJet;
};
