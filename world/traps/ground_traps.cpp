/*
 * Moves avatars that touch the ground in certain places. A conveyor keeps a list of riders, filled
 * and emptied by trigger events, and pushes them at each physics step while it works. A cliff
 * keeps no list: it tells an enemy to fall on contact, and offers a routine that performs a plain
 * fall.
 */
#include "world/traps/ground_traps.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

void Conveyor::Describe(engine::Fields<Conveyor>& fields) {
    fields.Base<BasicTrap>();
    fields.Add<&Conveyor::ForceDir, &Conveyor::MoveVelocity>();
}

void Conveyor::InitTrapData() {
    ChangeConveyorDir(ForceDir);
    EffectedAvaList.clear();
}

void Conveyor::ChangeConveyorDir(DirOfForce dir) {
    // Indexed by DirOfForce, so the order must match the enum: Left has the value 2 and gives {-1,
    // 0}.
    static constexpr engine::Vec2 k_forces[] = {{0.001f, 1}, {0.001f, -1}, {-1, 0}, {1, 0}};
    ForceVec = k_forces[size_t(dir)];
}

bool Conveyor::CheckTartgetCanBeEffect(const BasicAvatar& avatar) const {
    return !avatar.IgnoreForceMovement && BasicTrap::CheckTartgetCanBeEffect(avatar);
}

void Conveyor::OnTriggerEnter(engine::Collider& other) {
    OnTriggerExit(other); // one that was switched off and on again comes without having left
    BasicAvatar* avatar = AvatarStandingOn(other);
    if (avatar && CheckTartgetCanBeEffect(*avatar)) EffectedAvaList.push_back({avatar, &other});
}

void Conveyor::OnTriggerExit(engine::Collider& other) {
    std::erase_if(EffectedAvaList, [&](const Guest& rider) { return rider.contact == &other; });
}

void Conveyor::OnPhysicsStep() {
    if (EffectedAvaList.empty()) return;

    // Vanished riders go first, even on a belt at rest, because the loop below uses the avatar
    // pointers unchecked.
    std::erase_if(EffectedAvaList, [](const Guest& rider) { return rider.HasVanished(); });
    if (!IsWorking()) return;
    for (const Guest& rider : EffectedAvaList)
        rider.avatar->BeForcedKeepMoving(ForceVec, MoveVelocity);
}

// ---- Cliffs

void Cliff::Describe(engine::Fields<Cliff>& fields) {
    fields.Base<BasicTrap>();
    fields.Add<&Cliff::ResizeSpd, &Cliff::FallSpd, &Cliff::FallTime, &Cliff::SmokeEffect>();
}

// A FallTime of 0 still gives half a second, and one of 3 gives 1.5.
float Cliff::SecondsOfFall() const { return std::clamp(FallTime, 0.5f, 1.5f); }

void Cliff::OnTriggerEnter(engine::Collider& other) {
    BasicAvatar* avatar = AvatarStandingOn(other);
    if (avatar && avatar->ClassType == TypeOfClass::Enemy)
        avatar->FallIntoCliff(SecondsOfFall(), FallSpd);
}

engine::Routine Cliff::Fall(engine::SpawnRef<BasicAvatar> ba) {
    ba->SuspendAllBehaviour();
    engine::SceneObject& body = ba->Object();
    for (float time = 0; time < SecondsOfFall(); time += FrameTime()) {
        const float size = std::max(body.LocalScale().x - ResizeSpd * FrameTime(), 0.0f);
        body.SetLocalScale({size, size, size});
        body.SetPosition(body.Position() - engine::Vec3(0, FallSpd * FrameTime()));
        co_await engine::NextFrame();
        // The avatar may have gone during the frame, and body belongs to it, so neither may be
        // touched before this test.
        if (!ba) co_return;
    }
    body.SetActive(false);
    // The body would otherwise still be shrunk when it is switched on again.
    body.SetLocalScale({1, 1, 1});
    if (SmokeEffect) EffectPool().Spawn(*SmokeEffect, body.Position());
}
