/*
 * Drives behaviour trees frame by frame and compares what their tasks did with an expected text.
 * The test tasks write their starts, ticks, aborts and ends into one global story and take their
 * answers from a global table, so a test steers a tree by changing the table between frames. The
 * fixture builds a tree file from JSON, spawns an actor that runs it and returns the story of one
 * frame.
 */
#include "engine/base/log.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/behaviour/tree_file.h"
#include "engine/content/field_json.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::HasSubstr;

namespace {

std::string s_story;
std::map<std::string, TaskStatus> s_answers; // by label; all others run on
std::function<void(BehaviourTask&)> s_inTick;

// For a label A the story reads A( at a start, A at a tick, A! at an abort and A) at an end. A
// condition that a watch asks again shows as the bare label, since AskAgain calls OnTick alone.
template <class Base> struct Telling : Base {
    std::string label;
    float priority = 0;
    Ref<SharedInt> counter;
    Ref<Wait> other;

    static void Describe(Fields<Telling>& fields) {
        fields.template Base<BehaviourTask>();
        fields.template Add<&Telling::label, &Telling::priority, &Telling::counter,
                            &Telling::other>();
    }
    void Tell(const char* moment) { s_story += label + moment + " "; }
    float Priority() const override { return priority; }
    void OnStart() override { Tell("("); }
    void OnAbort() override { Tell("!"); }
    void OnEnd() override { Tell(")"); }
    TaskStatus OnTick() override {
        Tell("");
        if (counter) counter->Value++;
        // The callback may despawn the actor and begin its next life. The label is still read
        // afterwards, which works because BehaviourTrees::Tick holds its own share of the run
        // during the tick.
        if (s_inTick) s_inTick(*this);
        return s_answers.contains(label) ? s_answers[label] : TaskStatus::Running;
    }
};
struct Do : Telling<BehaviourTask> {};
struct If : Telling<ConditionTask> {};

Json Act(const char* label, float priority = 0) {
    return {{"is", "Do"}, {"label", label}, {"priority", priority}};
}
Json Ask(const char* label) { return {{"is", "If"}, {"label", label}}; }
Json Over(const char* is, std::vector<Json> children, Json fields = Json::object()) {
    fields["is"] = is;
    fields["children"] = children;
    return fields;
}

struct Behaviour : testing::Test {
    // Declared before the scene and so destroyed after it, as trees in the scene refer to this
    // file.
    std::unique_ptr<TreeFile> file;
    HeadlessScene scene;
    SceneObject* source = nullptr;
    BehaviourTree* tree = nullptr;

    Behaviour() {
        RegisterBehaviour();
        RegisterClasses<Do, If>();
        s_answers = {{"yes", TaskStatus::Success}, {"no", TaskStatus::Failure}};
        s_inTick = nullptr;
    }

    void Plant(const Json& root, const Json& variables = Json::object()) {
        // The old actor goes first, so that its tasks end while the file they came from still
        // exists.
        if (tree) Despawn(tree->Object());
        file = std::make_unique<TreeFile>(Json{{"variables", variables}, {"root", root}});
        source = &SceneObject::CreateTemplate("Actor");
        source->Add<BehaviourTree>().SetTree(file.get());
        Spawn();
    }
    void Spawn() { tree = Pool::Create("Actors").Spawn(*source).Find<BehaviourTree>(); }

    std::string Tick() {
        s_story.clear();
        scene.world.Frame(0.1f);
        return s_story;
    }
};

TEST_F(Behaviour, ParentsGoOnWithinTheTickUntilSomethingRuns) {
    // A finished child hands over to the next within the tick, but Repeat waits for another tick
    // between rounds, hence a single yes for five times. With the priorities 1, 2, 2 the order is
    // no, yes, A, and the success of yes leaves A out.
    const std::pair<Json, std::string> treesAndFirstTicks[] = {
        {Over("Sequence", {Act("yes"), Act("no"), Act("A")}), "yes( yes yes) no( no no) "},
        {Over("Selector", {Act("no"), Act("A"), Act("B")}), "no( no no) A( A "},
        {Over("Sequence", {Over("Invert", {Act("no")}), Over("Succeed", {Act("no")}), Act("A")}),
         "no( no no) no( no no) A( A "},
        {Over("PrioritySelector", {Act("A", 1), Act("no", 2), Act("yes", 2)}),
         "no( no no) yes( yes yes) "},
        {Over("Repeat", {Act("yes")}, {{"times", 5}}), "yes( yes yes) "},
        {Over("Selector", {Over("Repeat", {Act("no")}, {{"times", 5}}), Act("A")}),
         "no( no no) A( A "},
    };
    for (const auto& [root, story] : treesAndFirstTicks) {
        Plant(root);
        EXPECT_EQ(Tick(), story) << root.dump();
    }
}

TEST_F(Behaviour, ParallelEndsWithItsFirstChildAndTheRootBeginsAgain) {
    // Frames last 0.1 s, so the wait of 0.2 s begun in the first tick succeeds in the third. A
    // ends there without another tick, because Parallel runs its first child before the rest. yes
    // has answered and starts again only with the root.
    Plant(Over("Parallel", {{{"is", "Wait"}, {"seconds", 0.2}}, Act("yes"), Act("A")}));
    EXPECT_EQ(Tick(), "yes( yes yes) A( A ");
    EXPECT_EQ(Tick(), "A ");
    EXPECT_EQ(Tick(), "A) ");
    EXPECT_EQ(Tick(), "yes( yes yes) A( A ");
}

TEST_F(Behaviour, AChangedConditionTakesOverFromALaterSibling) {
    s_answers["flag"] = TaskStatus::Failure;
    Plant(Over("Selector",
               {Over("Sequence", {Ask("flag"), Act("A")}, {{"watch", "Later"}}), Act("B")}));
    Tick();
    EXPECT_EQ(Tick(), "flag B ");
    s_answers["flag"] = TaskStatus::Running;
    EXPECT_EQ(Tick(), "flag B ");
    s_answers["flag"] = TaskStatus::Success;
    EXPECT_EQ(Tick(), "flag B! B) flag( flag flag) A( A ");
    // The sequence watches on behalf of later siblings only, so a flag that fails while its own A
    // runs ends nothing.
    s_answers["flag"] = TaskStatus::Failure;
    EXPECT_EQ(Tick(), "A ");

    s_story.clear();
    tree->SetEnabled(false);
    EXPECT_EQ(s_story, "A) ");
    EXPECT_EQ(Tick(), "");
    tree->SetEnabled(true);
    EXPECT_EQ(Tick(), "flag( flag flag) B( B ");
}

TEST_F(Behaviour, AChangedConditionEndsWhatItHasLetThrough) {
    s_answers["flag"] = TaskStatus::Failure;
    const Json guarded =
        Over("Sequence", {Act("yes"), Over("Invert", {Ask("flag")}), Act("A")}, {{"watch", "Own"}});
    Plant(Over("Selector", {guarded, Act("B")}));
    Tick();
    s_answers["flag"] = TaskStatus::Success;
    // flag succeeds, so Invert fails and A is aborted. The sequence goes on from the Invert and
    // not from yes, which is missing from the story, and its failure lets the selector move to B.
    EXPECT_EQ(Tick(), "flag A! A) flag( flag flag) B( B ");
    EXPECT_EQ(Tick(), "B ");
}

TEST_F(Behaviour, ConditionsBeforeTheOneThatTookOverAreStillWatched) {
    s_answers["sees"] = TaskStatus::Success;
    s_answers["near"] = TaskStatus::Failure;
    const Json attack = Over("Sequence", {Ask("sees"), Ask("near"), Act("A")}, {{"watch", "Both"}});
    Plant(Over("Selector", {attack, Act("B")}));
    Tick();
    s_answers["near"] = TaskStatus::Success;
    // Both conditions are asked, but the sequence is entered again at near, whose answer changed;
    // the earlier success of sees stands.
    EXPECT_EQ(Tick(), "sees near B! B) near( near near) A( A ");
    s_answers["sees"] = TaskStatus::Failure;
    EXPECT_EQ(Tick(), "sees A! A) sees( sees sees) B( B ");
}

TEST_F(Behaviour, ATaskMayEndTheLifeOfItsActorAndTheNextOneIsNew) {
    Json counting = Act("yes");
    counting["counter"] = "Count";
    Plant(Over("Sequence", {counting, Act("A")}), {{"Count", {{"is", "SharedInt"}, {"value", 7}}}});
    Tick();
    EXPECT_EQ(*tree->Variable<int>("Count"), 8);
    EXPECT_EQ(tree->Variable<float>("Count"), nullptr);

    // Called within A's tick. The new life has a new run, so Count is 7 again and not 8. A ends
    // only once its tick has returned, hence "back" before "A)", and the new tree first ticks in
    // the next frame.
    s_inTick = [&](BehaviourTask& task) {
        Despawn(task.Object());
        Spawn();
        EXPECT_EQ(*tree->Variable<int>("Count"), 7);
        s_story += "back ";
    };
    EXPECT_EQ(Tick(), "A back A) ");
    s_inTick = nullptr;
    EXPECT_EQ(Tick(), "yes( yes yes) A( A ");
}

TEST_F(Behaviour, ATemplateGivesVariablesItsOwnObjectsInEachLife) {
    Plant(Act("A"), {{"Gun", "SharedObject"}});
    SceneObject& gun = SceneObject::CreateTemplate("Gun");
    gun.SetParent(source);
    FieldReader reader(FieldReader::Unknown::Refused, [&](auto&&...) { return &gun; });
    reader.Read(ClassOf<BehaviourTree>(), source->Find<BehaviourTree>(),
                Json::parse(R"({"m_values": {"Gun": {"is": "SharedObject", "value": "Gun"}}})"));

    // The value has to lead to the spawned actor's own child, not to the template's gun, in the
    // second life as in the first.
    for (int life = 0; life < 2; life++) {
        Despawn(tree->Object());
        Spawn();
        const SceneObject* own = tree->Object().Child("Gun");
        ASSERT_TRUE(own);
        EXPECT_EQ(tree->Variable<SpawnRef<SceneObject>>("Gun")->Get(), own);
    }
}

TEST_F(Behaviour, WhatATaskThrowsIsAFailure) {
    Plant(Over("Selector", {Act("A"), Act("B")}));
    s_inTick = [](BehaviourTask&) {
        if (s_story.ends_with("A ")) throw std::runtime_error("stumbled");
    };
    EXPECT_EQ(Tick(), "A( A A) B( B ");
    EXPECT_EQ(Log::Recent().back().trace, "in Do of Actor");
    Log::Clear();
}

TEST_F(Behaviour, FaultsOfAFileAreToldWithTheirPlace) {
    const std::pair<const char*, const char*> tasksAndFaults[] = {
        {R"("Dance")", "\"Dance\" is no BehaviourTask"},
        {R"({"is": "Do", "speed": 1})", "has no field speed"},
        {R"({"is": "Do", "other": "Nobody"})", "\"Nobody\" leads to no Wait"},
        {R"({"is": "Do", "counter": "Flag"})", "\"Flag\" leads to no SharedInt"},
        {R"("Invert")", "takes one child"},
        {R"({"use": "Nowhere"})", "no asset \"Nowhere\""},
    };
    for (const auto& [task, fault] : tasksAndFaults) try {
            Plant(Over("Sequence", {Act("A"), Json::parse(task)}), {{"Flag", "SharedBool"}});
            ADD_FAILURE() << task;
        } catch (const FieldError& error) {
            EXPECT_THAT(error.what(), HasSubstr(fault));
            // The faulty task is the second child, so the path begins with root, children, 1,
            // whichever pass over the file finds the fault.
            EXPECT_EQ(error.path.at(2), "1");
        }
}

} // namespace
