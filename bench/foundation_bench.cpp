/*
 * Measures small operations on values that game code repeats often: looking up a global value by
 * name or through a locator, reading a modified value, setting a notifiable one, and sealing a
 * document. Results go through DoNotOptimize, as the compiler could otherwise drop the work.
 */
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "foundation/persistence/cipher.h"
#include "foundation/register.h"
#include "foundation/values/global_values.h"
#include "foundation/values/notifiable.h"

#include <benchmark/benchmark.h>

using namespace Kelvane;

// Registers the types and loads the table once in the process, types first, but runs Init at each
// call.
static GlobalFloat& Table() {
    static GlobalFloat* table = [] {
        RegisterFoundation();
        engine::Catalogue::Get().AddFolder("content/GlobalValueGroup");
        return &engine::Catalogue::Get().Load<GlobalFloat>("Float");
    }();
    table->Init();
    return *table;
}

static void GlobalValueByName(benchmark::State& state) {
    // Called for its effect alone; the loop reaches the table through Instance().
    Table();
    for (auto _ : state)
        benchmark::DoNotOptimize(GlobalFloat::Instance()[GlobalFloatName::Id230109].Value());
}
BENCHMARK(GlobalValueByName);

static void GlobalValueByLocator(benchmark::State& state) {
    // The name is resolved here, once, so the loop pays only for reading through the locator.
    const GlobalFloatLocator locator(Table(), Table()[GlobalFloatName::Id230109]);
    for (auto _ : state) benchmark::DoNotOptimize(locator.GetValueOrDefault());
}
BENCHMARK(GlobalValueByLocator);

static void ModifiedValue(benchmark::State& state) {
    ModifiableValue<float> value(10);
    FloatAdditionModifier modifiers[4];
    for (const auto& modifier : modifiers) value.AddModifier(modifier);
    for (auto _ : state) benchmark::DoNotOptimize(value.Value());
}
BENCHMARK(ModifiedValue);

static void NotificationThatNobodyHears(benchmark::State& state) {
    IntNotifiableValue value;
    // Adding one makes each call a real change of the value.
    for (auto _ : state) value.SetValue(value + 1);
    benchmark::DoNotOptimize(value.Value());
}
BENCHMARK(NotificationThatNobodyHears);

static void SealArchive(benchmark::State& state) {
    const std::string document(50'000, 'x');
    for (auto _ : state) benchmark::DoNotOptimize(Seal(document, "phrase"));
}
BENCHMARK(SealArchive)->Unit(benchmark::kMillisecond);
