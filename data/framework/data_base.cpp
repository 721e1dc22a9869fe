/*
 * Runs the start-up load of the registered data components in two phases and keeps their shared
 * state in one Loading system of the current world. Components enter the list on creation and
 * leave it on destruction. Those made after the start has begun load by themselves from the next
 * frame on.
 */
#include "data/framework/data_base.h"

#include "engine/localization/localization.h"

namespace Kelvane::Data {

namespace {

struct Loading : engine::System {
    explicit Loading(engine::World&) {}

    std::vector<DataBase*> all; // in the order in which they came
    bool hasBegun = false;
    std::vector<DataBase::Failure> failures;
    engine::Signal<> onAllDone;
};

Loading& TheLoading() { return engine::World::Current().Get<Loading>(); }

} // namespace

engine::Signal<>& DataBase::OnAllDone() { return TheLoading().onAllDone; }
std::span<DataBase* const> DataBase::All() { return TheLoading().all; }
const std::vector<DataBase::Failure>& DataBase::Failures() { return TheLoading().failures; }

float DataBase::TotalProgress() {
    if (All().empty()) return 0;
    // Counts finished components and ignores their own Progress: three done of four give 0.75.
    return float(std::ranges::count_if(All(), &DataBase::IsDone)) / float(All().size());
}

engine::Task<> DataBase::Initialize() {
    const auto& languages = engine::World::Current().Get<engine::Localization>();
    co_await languages.Started();
    co_await languages.PreloadAssetTables();
    co_await languages.PreloadStringTables();

    TheLoading().hasBegun = true;
    // A copy, since a load may create components and so grow the list during the loop below. The
    // flag set just before makes those newcomers load themselves, so they must not be in this list
    // too.
    const auto all = TheLoading().all; // whom these ask for and make load on their own
    std::vector<engine::Task<>> tasks;
    for (DataBase* data : all) tasks.push_back(data->InitializeAsync());
    co_await engine::All(std::move(tasks));

    tasks.clear();
    for (DataBase* data : all) tasks.push_back(data->PostInitializeAsyncImpl());
    co_await engine::All(std::move(tasks));
    TheLoading().onAllDone.Raise();
}

engine::Task<> DataBase::InitializeAsync() {
    try {
        co_await InitializeAsyncImpl();
        m_isDone = true;
    } catch (const std::exception& problem) {
        TheLoading().failures.push_back({m_taskId, problem.what()});
        // Rethrown so that Initialize ends before the second phase and the signal; m_isDone stays
        // false.
        throw;
    }
}

engine::Task<> DataBase::InitializeLate() {
    co_await InitializeAsync();
    co_await PostInitializeAsyncImpl();
}

void DataBase::OnCreate() {
    Object().KeepOverScenes();
    m_taskId = Class().name;
    TheLoading().all.push_back(this);
    if (TheLoading().hasBegun)
        engine::World::Current().OnNextFrame([this] { InitializeLate(); }, this);
}

void DataBase::OnDestroy() { std::erase(TheLoading().all, this); }

} // namespace Kelvane::Data
