/*
 * Holds independent probes, each trying out one feature of the engine or the game, and mostly
 * answering in the log. They act on a key, in each frame, from a routine or when a behaviour tree
 * asks. They share no state of their own; keys and mouse are read through one helper, which asks
 * the current world anew at each call.
 */
#include "game/dev/probes.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/collision/body.h"
#include "engine/collision/queries.h"
#include "engine/drawing/camera.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/ui/label.h"
#include "foundation/text/logger.h"

using engine::LogInfo;

static const engine::Input& Hands() { return engine::World::Current().Get<engine::Input>(); }

void RoomShowCtrl::Describe(engine::Fields<RoomShowCtrl>& fields) {
    using R = RoomShowCtrl;
    fields.Add<&R::Cam, &R::RoomList, &R::startCamMove, &R::sizeFinal, &R::CamMoveTime>();
}

void RoomShowCtrl::OnFrame() {
    // Adding 1 to the index, not taking 1 from the size, keeps an empty list from wrapping around.
    // At the last room the key does nothing.
    if (Hands().IsPressed("F") && m_curIndex + 1 < RoomList.size()) {
        RoomList[m_curIndex]->SetActive(false);
        RoomList[++m_curIndex]->SetActive(true);
        startCamMove = true;
    }
    // The flag is cleared even while the camera still moves, so a press during a move is dropped
    // and not saved up. As a field, it can also start the move without the key.
    if (std::exchange(startCamMove, false) && !m_camMove.IsPlaying()) {
        const auto size = AnimatedBy(*Cam, &engine::Camera::Size, &engine::Camera::SetSize);
        m_camMove = engine::Tween(this).To(size, sizeFinal, CamMoveTime, engine::Ease::Linear);
    }
}

void MobileTester::Describe(engine::Fields<MobileTester>& fields) {
    using M = MobileTester;
    fields.Add<&M::m_AreaStart, &M::m_BtnHeight, &M::m_BtnWidth, &M::m_FontSize, &M::m_loggerMgr>();
}

void Test::Describe(engine::Fields<Test>& fields) { fields.Add<&Test::m_test>(); }

engine::Routine Test::ShowTheTime() {
    // Started after the tenth second, it sets no text and goes straight to the warning.
    for (; Now() < 10; co_await engine::NextFrame()) m_test->SetText(fmt::format("{:g}", Now()));
    engine::LogWarning("THIS");
}

void Test02::Describe(engine::Fields<Test02>& fields) { fields.Add<&Test02::MyRigi>(); }

void Test02::OnFrame() {
    // Sets the velocity and doesn't add to it, so repeated presses make the body no faster.
    if (Hands().IsPressed("F")) MyRigi->SetVelocity({30, 0});
    LogInfo("RigiP: {} | {}  T: {}", MyRigi->Position().x, MyRigi->Position().y, FrameTime());
}

void TestPool::Describe(engine::Fields<TestPool>& fields) {
    fields.Add<&TestPool::Pool00, &TestPool::TestGoPre>();
    fields.Event<&TestPool::TestFunc01>();
}

// Logs one more than it is given: 4 gives "a: 5".
void TestPool::TestFunc01(int a) { LogInfo("a: {}", a + 1); }
void TestPool::OnFirstFrame() { TestGo = &engine::Pool::Create(Pool00).Spawn(*TestGoPre); }

void TestRay::Describe(engine::Fields<TestRay>& fields) { fields.Add<&TestRay::layer>(); }

void TestRay::OnFrame() {
    static constexpr float k_length = 2, k_intoIt = 0.001f; // a ray never hits what it starts in

    const engine::Vec3 ahead = Object().Right();
    const auto first = Raycast(Object().Position(), ahead, k_length, layer);
    if (!first) return;
    // The full length counts again from the first hit: after one at 1.5, the second ray reaches
    // 3.501.
    if (const auto second = Raycast(first->point + ahead * k_intoIt, ahead, k_length, layer))
        LogInfo("{}", second->Object().Name());
}

void TestWeapon_CanDelet::Describe(engine::Fields<TestWeapon_CanDelet>& fields) {
    fields.Base<BasicWeapon>();
    fields.Add<&TestWeapon_CanDelet::Timer, &TestWeapon_CanDelet::ChangeTargetTime>();
}

void TestWeapon_CanDelet::OnFrame() {
    BasicWeapon::OnFrame();
    if (Hands().IsPressed("Mouse 0")) NormalKeyAction();
}

// One call waits, turns the weapon once and ends; another turn needs another call. Timer is a
// member, so a wait that was broken off goes on from where it stood.
engine::Routine TestWeapon_CanDelet::ChangeTimer() {
    for (; Timer < ChangeTargetTime; Timer += FrameTime()) co_await engine::NextFrame();

    Timer = 0;
    // Sets the wait for the next call: 2, 3 or 4 seconds.
    ChangeTargetTime = float(engine::Draws().IntThrough(2, 4));
    LogInfo("下次朝向修改时间 ： {}", ChangeTargetTime);
    // Turns from the present angle, by up to 90 degrees either way.
    Object().SetAngle(Object().Angle() + engine::Draws().Float(-90, 90));
    LogInfo("new up : ({}, {})", Object().Up().x, Object().Up().y);
}

void BtCdtTest01::Describe(engine::Fields<BtCdtTest01>& fields) {
    fields.Base<ConditionTask>();
    fields.Add<&BtCdtTest01::TargetTrans, &BtCdtTest01::LimitDis>();
}

engine::TaskStatus BtCdtTest01::OnTick() {
    // Looked up by name at every tick, so the target may come and go. A missing one counts as not
    // near.
    const engine::SceneObject* target = engine::World::Current().FindObject(TargetTrans);
    const bool isNear = target && Distance(Object().Position(), target->Position()) <= LimitDis;
    LogInfo("{}", isNear ? "Cdt passed..." : "Cdt failed...");
    return engine::SuccessIf(isNear);
}

void UIKeyActionChecker::Describe(engine::Fields<UIKeyActionChecker>& fields) {
    fields.Add<&UIKeyActionChecker::IsInUsing, &UIKeyActionChecker::RelativeKeyCode>();
}
