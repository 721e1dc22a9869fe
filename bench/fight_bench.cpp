/*
 * Measures whole frames of a crowded fight, game logic and drawing together, with their mean time,
 * worst time and allocations. The constructor of Fight sets up the range, calls the enemies and
 * plays 1,200 frames, so that the measured loop starts in a steady state. Each frame then restores
 * what the last one used up, the enemies' structure and the ended shots, before it runs and draws
 * the world.
 */
#include "actions/enemies/enemy_launch.h"
#include "bench/allocations.h"
#include "engine/base/random.h"
#include "engine/base/worked_time.h"
#include "engine/drawing/draw_passes.h"
#include "game/range/testing/played_range.h"
#include "projectiles/basic_projectile.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// The mecha with three abilities and two automata fires without a pause among forty enemies that
// nothing kills, while five hundred of their shots are in the air.
class Fight {
public:
    Fight() {
        m_range.Order("invincible; give 220200 230100 210200; automaton 1; automaton 1");
        for (int i = 0; i < 40; i++) {
            static constexpr uint32_t k_kinds[] = {1101, 1102, 1103, 1104, 2101};
            const Vec2 place = m_range.Room().FreePlaceAwayFromThePlayer();
            m_enemies.push_back(m_range.Room().CallUp(k_kinds[i % 5], place));
        }
        // The button is never released, so the mecha keeps firing through the measured frames too.
        m_range.input.SetButton("Mouse 0", true);
        for (int frame = 0; frame < 1200; frame++) Frame(); // until the pools are warm
    }

    // All of it up to the first call of OpenGL.
    void Frame() {
        // Done before the frame runs, with 1,000 above the maximum to spare for its hits.
        for (Enemy* enemy : m_enemies) enemy->SetStructValue(enemy->CurMaxStructV + 1000);
        // An empty reference is a shot that has ended or was never launched, so the first frame
        // launches all 500.
        for (auto& shot : m_shots)
            if (!shot) shot = &Launch();
        m_range.Frames(1);
        m_range.world.Draw();
        benchmark::DoNotOptimize(m_range.world.Get<DrawPasses>().Take());
    }

private:
    BasicProjectile& Launch() {
        // The kinds repeat every five enemies, so the indices 1, 6, 11 and so on up to 36 all hold
        // kind 1102.
        Enemy& owner = *m_enemies[size_t(Draws().IntBelow(0, 8) * 5 + 1)]; // a Crawler
        const Vec2 place{Draws().Float(-12, 12), Draws().Float(-7, 4)};
        auto& shot = Pool::Find("EnermyPro")->Spawn(m_bullet, place);
        shot.InitDataByEnemy(owner, *owner.Object().FindBelow<AbActEnemyLaunchPro>());
        owner.GeneralCorrectProVec(shot, Rotated({1, 0}, Draws().Float(0, 360)));
        return shot;
    }

    PlayedRange m_range;
    // Declared after m_range, so it is loaded when the range stands, and before the constructor's
    // body, whose warm-up frames already launch it.
    const BasicProjectile& m_bullet =
        *Catalogue::Get().LoadTemplate("Projectiles/Base/EnemyBullet").Find<BasicProjectile>();
    std::vector<Enemy*> m_enemies;
    std::array<SpawnRef<BasicProjectile>, 500> m_shots;
};

} // namespace

static void AFrameOfAFight(benchmark::State& state) {
    Fight fight;
    double worst = 0;
    // Read after the warm-up, so that the allocations of the setup don't count.
    const long allocations = AllocationCount();
    for (auto _ : state) {
        const double begin = MillisecondsWorked();
        fight.Frame();
        worst = std::max(worst, MillisecondsWorked() - begin);
    }
    state.counters["worst ms"] = worst;
    state.counters["allocations"] = {double(AllocationCount() - allocations),
                                     benchmark::Counter::kAvgIterations};
}
BENCHMARK(AFrameOfAFight)->Unit(benchmark::kMillisecond)->Iterations(1800);
