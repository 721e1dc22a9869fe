#pragma once

#include "engine/behaviour/tasks.h"
#include "engine/tween/tween.h"
#include "equipment/weapon/basic_weapon.h"

namespace engine {
class Body;
class Camera;
class Label;
} // namespace engine

namespace Kelvane::Utility {
class LoggerWriter;
}

// What a developer puts into a scene for an afternoon, to try one thing out. Most of them answer in
// the log, whose information has to be switched on.

// The key F shows the next room, and the camera draws back.
class RoomShowCtrl : public engine::Component {
public:
    static void Describe(engine::Fields<RoomShowCtrl>& fields);
    void OnFrame() override;

private:
    engine::Ref<engine::Camera> Cam;
    std::vector<engine::Ref<engine::SceneObject>> RoomList;
    bool startCamMove = false;
    float sizeFinal = 17.5f, CamMoveTime = 5;

    size_t m_curIndex = 0;
    engine::Tween m_camMove;
};

// Carries a tester's log through all scenes.
class MobileTester : public engine::Component {
public:
    static void Describe(engine::Fields<MobileTester>& fields);
    void OnCreate() override { Object().KeepOverScenes(); }

private:
    engine::Vec2 m_AreaStart;
    int m_BtnHeight = 100, m_BtnWidth = 200, m_FontSize = 22;
    engine::Ref<Kelvane::Utility::LoggerWriter> m_loggerMgr;
};

// A label that changes in every frame, for the first ten seconds.
class Test : public engine::Component {
public:
    static void Describe(engine::Fields<Test>& fields);
    void OnFirstFrame() override { Start(ShowTheTime()); }

private:
    engine::Routine ShowTheTime();

    engine::Ref<engine::Label> m_test;
};

// Where a body is in each frame; the key F gives it a push.
class Test02 : public engine::Component {
public:
    static void Describe(engine::Fields<Test02>& fields);
    void OnFrame() override;

private:
    engine::Ref<engine::Body> MyRigi;
};

// One copy from a pool.
class TestPool : public engine::Component {
public:
    static void Describe(engine::Fields<TestPool>& fields);
    void TestFunc01(int a);
    void OnFirstFrame() override;

private:
    std::string Pool00; // its name
    engine::Ref<engine::SceneObject> TestGoPre;

    engine::SpawnRef<engine::SceneObject> TestGo;
};

// What a ray meets that begins where another one has hit.
class TestRay : public engine::Component {
public:
    static void Describe(engine::Fields<TestRay>& fields);
    void OnFrame() override;

private:
    uint32_t layer = 0; // bits
};

// A weapon that the left mouse button fires.
class TestWeapon_CanDelet : public BasicWeapon {
public:
    static void Describe(engine::Fields<TestWeapon_CanDelet>& fields);
    engine::Routine ChangeTimer(); // lets it point elsewhere after a while
    void OnFrame() override;

private:
    float Timer = 0, ChangeTargetTime = 0;
};

// A condition for behaviour trees: whether something is near.
class BtCdtTest01 : public engine::ConditionTask {
public:
    static void Describe(engine::Fields<BtCdtTest01>& fields);
    engine::TaskStatus OnTick() override;

private:
    std::string TargetTrans; // the name of an object in the scene: a tree's file can't refer to one
    float LimitDis = 3;
};

// These two only mark their objects.
class ShowFps : public engine::Component {};

struct UIKeyActionChecker : engine::Component {
    static void Describe(engine::Fields<UIKeyActionChecker>& fields);

    bool IsInUsing = false;
    std::string RelativeKeyCode; // as Input names it
};
