/*
 * Plays whole games in a headless scene against a real archive in a temporary data folder and
 * checks what is left on the disk. The fixture's constructor saves a first archive with 500
 * emblems under Currency and none under Mecha, and many expectations start from those numbers. A
 * test then opens a Game, lets frames pass so that the storage's tasks get on, and closes it,
 * whereupon the storage still writes what was asked for. Saved() starts another game to read the
 * result, so the one before must have ended: a running game holds the file.
 */
#include "foundation/persistence/archive.h"

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"
#include "foundation/persistence/cipher.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Kelvane;
namespace fs = std::filesystem;

namespace {

struct Purse {
    int emblems = 0;
    std::vector<uint32_t> mechas;
    static void Describe(engine::Fields<Purse>& fields) {
        fields.Add<&Purse::emblems, &Purse::mechas>();
    }
};

// Stands in for a manager of the game. Tests steer it through its public fields and count its
// restorations.
class Participant : public engine::Component, public IPersistable {
public:
    std::string key;
    std::string version; // of the game, if it isn't this one
    Purse purse;
    int restored = 0;
    std::function<void()> whileRestored;

    std::string Key() const override { return key; }
    PersistentData Persist() const override {
        // A negative number is the tests' switch for a participant that can't be saved.
        if (purse.emblems < 0) throw std::runtime_error("emblems are missing");
        PersistentData data(purse);
        if (!version.empty()) data.Version = version;
        return data;
    }
    void Restore(const PersistentData& data) override {
        purse = data.Unbox<Purse>();
        restored++;
        // Comes last, so that the callback sees the restored purse, may change it, may call the
        // storage again, or may throw. The restoration is counted even then.
        if (whileRestored) whileRestored();
    }
};

// The game from its start to its end.
struct Game {
    engine::HeadlessScene scene;
    // Declared after the scene, because SaveManager is looked up in the current world, which the
    // scene has to set up first.
    IDataPersistenceStorage& storage = SaveManager::Instance().PersistentSave();

    Participant& Add(const char* key, int emblems = 0) {
        auto& added = scene.Add<Participant>();
        // Key and purse are filled in before registering: the storage asks for the key, and after
        // a DispatchAll it restores a newcomer at once. Emblems set later would overwrite what was
        // restored.
        added.key = key;
        added.purse.emblems = emblems;
        storage.RegisterService(added);
        return added;
    }
    void Read() {
        const auto read = storage.ReadAsync();
        scene.Frames(5);
        EXPECT_TRUE(read.IsDone());
    }
    void Restore() {
        Read();
        storage.DispatchAll();
    }
    // Hands the task back instead of checking it, because some tests expect the write to fail.
    engine::Task<> Save() {
        const auto written = storage.WriteAllAsync();
        scene.Frames(5);
        return written;
    }
};

struct Archive : testing::Test {
    engine::TemporaryDataFolder data;
    // Declared after the temporary folder, so that the path is built when that one is in place.
    fs::path file = engine::DataFolder() / "Save/RaZuvazed.sav";

    // Nothing is restored here, as there is no archive yet: the participants' own values become
    // the first one. The game ends with the constructor and leaves the file to the test.
    Archive() {
        Game game;
        game.Add("Currency", 500);
        game.Add("Mecha").purse.mechas = {1000, 1005};
        game.Save();
    }

    // What the next start of the game would find.
    std::map<std::string, int> Saved() {
        // No participant is registered, so the entries are seen as they were read and nothing is
        // written back. The map stays empty if there is no archive.
        Game game;
        game.Read();
        std::map<std::string, int> emblems;
        if (const auto* cache = game.storage.RuntimeCache())
            for (const auto& [key, entry] : cache->idToSaveData)
                emblems[key] = entry.Unbox<Purse>().emblems;
        return emblems;
    }

    // Whoever writes then fails.
    void SetBlocked(bool isBlocked) {
        // A plain file takes the folder's place, so that nothing can be created below that path,
        // while the archive waits unharmed in the renamed folder. The way back has to remove the
        // file first, or the folder couldn't get its name again.
        const fs::path folder = file.parent_path(), away = folder.string() + ".away";
        if (isBlocked) {
            fs::rename(folder, away);
            engine::WriteFile(folder, "in the way");
        } else {
            fs::remove(folder);
            fs::rename(away, folder);
        }
    }

    // Finds copies that were put aside as well as unfinished files of an interrupted write; tests
    // compare the count with what they expect of either.
    std::vector<fs::path> FilesBeside() {
        std::vector<fs::path> found;
        for (const auto& entry : fs::directory_iterator(file.parent_path()))
            if (entry.path() != file) found.push_back(entry.path());
        return found;
    }
};

// Thousands of flushes to a disk would take minutes.
struct FilesInMemory {
    FilesInMemory() {
        // The variable stays set after the fixture is gone, so later tests in the same process see
        // it too.
        if (fs::exists("/dev/shm")) setenv("TMPDIR", "/dev/shm", 1);
    }
};

// The order of the bases matters: TMPDIR has to be set before Archive creates its temporary
// folder.
struct DamagedArchive : FilesInMemory, Archive {};
struct ArchiveOfALife : FilesInMemory, Archive {};

using testing::ElementsAre;
using testing::Pair;

} // namespace

TEST_F(Archive, IsReadBeforeAnythingIsWrittenOrRestored) {
    const int holder = open(file.c_str(), O_RDONLY);
    // Such a lock belongs to the opened file, not to the process, so it also keeps out a storage
    // in this same process that opens the file for itself.
    flock(holder, LOCK_EX);
    {
        Game game;
        auto& currency = game.Add("Currency");
        auto& mecha = game.Add("Mecha");
        auto& title = game.Add("Title", 1);
        game.storage.ReadAsync();
        game.scene.Frames(10);
        // Three requests arrive while the file is still locked: a write of one participant, a
        // restoration and a write of all. They have to wait and then take effect without the
        // defaults replacing the 500.
        game.storage.WriteAsync(title);
        game.storage.DispatchAll();
        game.scene.Frames(10);
        const auto written = game.storage.WriteAllAsync();
        game.scene.Frames(40);
        EXPECT_EQ(currency.restored, 0);
        close(holder);
        game.scene.Frames(10);
        EXPECT_TRUE(written.IsDone());
        EXPECT_EQ(currency.purse.emblems, 500);
        EXPECT_THAT(mecha.purse.mechas, ElementsAre(1000u, 1005u));
    }
    // Title had no entry and gets its first one. Currency held 0 when the full write was asked for
    // and is still saved with 500, since it is restored before its state is taken.
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 500), Pair("Mecha", 0), Pair("Title", 1)));
}

TEST_F(Archive, KeepsWhatNobodyHasRestoredYet) {
    {
        Game game;
        // The 3 must not reach the file, because this participant was registered but not restored.
        // Mecha has no participant at all here, and its entry has to survive the write as well.
        game.Add("Currency", 3); // still at its defaults
        game.Read();
        game.Save();
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 500), Pair("Mecha", 0)));
}

TEST_F(Archive, WritesOnlyWhenAllParticipantsHaveTheirState) {
    {
        Game game;
        auto& currency = game.Add("Currency");
        auto& mecha = game.Add("Mecha", 7);
        currency.whileRestored = [&] {
            // The purse is empty at the very moment the write is asked for. A storage that took
            // its snapshot at once would save 0, and Mecha's 7 from before its restoration.
            const int emblems = std::exchange(currency.purse.emblems, 0);
            game.storage.WriteAllAsync();
            currency.purse.emblems = emblems + 1;
        };
        mecha.whileRestored = [&] { mecha.purse.emblems = 9; };
        game.Restore();
        // The first restoration turned 500 into 501, and the delayed write put that into the
        // cache. This one brings back the 501 and makes it 502, which is what the file has to
        // hold.
        game.storage.Dispatch(currency);
        game.scene.Frames(5);
        EXPECT_FALSE(game.storage.IsWriting());
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 502), Pair("Mecha", 9)));
}

TEST_F(Archive, SurvivesAParticipantThatCannotBeRestored) {
    {
        Game game;
        auto& currency = game.Add("Currency", 42);
        auto& mecha = game.Add("Mecha");
        // Throws after the purse was changed, as a participant might that fails halfway. The
        // others still have to be restored.
        currency.whileRestored = [&] {
            currency.purse.emblems = 42;
            throw std::runtime_error("what is this?");
        };
        game.Restore();
        EXPECT_EQ(mecha.restored, 1);
        EXPECT_EQ(engine::Log::ErrorCount(), 1);
        engine::Log::Clear();
        // The copy is made before anything is written, as the next save replaces the entry that
        // couldn't be restored with the participant's 42.
        EXPECT_EQ(FilesBeside().size(), 1u);
        EXPECT_EQ(engine::ReadFile(FilesBeside()[0]), engine::ReadFile(file));

        game.Save();
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 42), Pair("Mecha", 0)));
}

TEST_F(Archive, KeepsACopyOfWhatANewerGameHasSaved) {
    {
        Game newer;
        newer.Add("Currency").version = "0.0.1.0";
        newer.Restore();
        newer.Save();
    }
    // The newer game could read everything it found, so it had no reason to keep a copy.
    EXPECT_THAT(FilesBeside(), testing::IsEmpty());
    const std::string before = engine::ReadFile(file);
    Game game;
    game.Add("Currency");
    game.Restore();
    game.Save();
    ASSERT_EQ(FilesBeside().size(), 1u);
    // The copy holds the newer game's bytes exactly, taken before this game's save replaced them.
    EXPECT_EQ(engine::ReadFile(FilesBeside()[0]), before);
}

TEST_F(Archive, RefusesListsWithinListsWithoutEnd) {
    const fs::path crafted = engine::DataFolder() / "Crafted/RaZuvazed.sav";
    const std::string listsOfOne(200'000, '\x81');
    // Sealed with the right phrase, so decryption and checksum succeed and only the reader of the
    // document can refuse it. One call for each level would mean 200,000 nested calls.
    engine::WriteFile(crafted, Seal(listsOfOne, "phrase"));
    Game game;
    // A storage of its own with another path, so the game's archive isn't touched; the game is
    // there to run the frames.
    IDataPersistenceStorage storage("phrase", crafted);
    storage.ReadAsync();
    game.scene.Frames(5);
    EXPECT_FALSE(storage.RuntimeCache());
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
}

TEST_F(Archive, KeepsWhatItHasOfAParticipantThatCannotBeSaved) {
    {
        Game game;
        auto& currency = game.Add("Currency");
        auto& mecha = game.Add("Mecha");
        game.Restore();
        currency.purse.emblems = -1;
        mecha.purse.emblems = 2;
        game.Save();
        // Made savable again before the game ends, because the storage also takes the state of
        // participants that are destroyed. Nobody asks for another write, so this 0 doesn't reach
        // the file.
        currency.purse.emblems = 0;
        EXPECT_EQ(engine::Log::ErrorCount(), 1);
        engine::Log::Clear();
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 500), Pair("Mecha", 2)));
}

TEST_F(Archive, TriesAgainAfterAFullDisk) {
    {
        Game game;
        auto& currency = game.Add("Currency");
        game.Restore();
        currency.purse.emblems = 501;
        int warnings = 0;
        game.storage.OnCannotSave.Connect([&] { warnings++; });
        SetBlocked(true);
        // Both writes fail and both tasks tell so, but the player is warned once: a further
        // warning needs a write that succeeded in between.
        for (int i = 0; i < 2; i++) {
            const auto failing = game.Save();
            EXPECT_TRUE(failing.HasFailed());
            EXPECT_ANY_THROW(failing.await_resume());
        }
        EXPECT_EQ(warnings, 1);
        // Nobody asks again after this. The 501 gets into the file because the failed request
        // still stands when the game ends.
        SetBlocked(false);
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 501), Pair("Mecha", 0)));
}

TEST_F(Archive, HandsTheStateOfADestroyedParticipantToItsSuccessor) {
    Game game;
    auto& first = game.Add("Currency");
    game.Add("Currency", 77); // ignored as long as the first one lives
    game.Restore();
    first.Object().SetActive(false); // a closed window goes on earning
    // Changed while the object is inactive and without any request to write, so the successor can
    // only get 600 if the storage takes the state at the end of the first one's life.
    first.purse.emblems = 600;
    Participant* successor = nullptr;
    game.scene.world.OnNextFrame([&] {
        first.Object().Destroy();
        // Destruction takes effect later than the call, so two participants with one key exist for
        // a moment. The newcomer has to be accepted all the same, and restored after the other's
        // last state was taken.
        successor = &game.Add("Currency"); // while the first still lives
    });
    game.scene.Frames(3);
    EXPECT_EQ(successor->purse.emblems, 600);
}

TEST_F(Archive, LeavesAFileAloneThatItNeverCouldRead) {
    const std::string before = engine::ReadFile(file);
    const int holder = open(file.c_str(), O_RDONLY);
    flock(holder, LOCK_EX);
    Game game;
    auto& currency = game.Add("Currency");
    game.storage.ReadAsync();
    game.storage.DispatchAll();
    const auto written = game.storage.WriteAllAsync();
    // Long enough for the reading to be given up. The write then ends too, without having written,
    // so that nobody waits forever.
    game.scene.Run(6);
    close(holder);
    EXPECT_TRUE(written.IsDone());
    EXPECT_EQ(currency.restored, 0);
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
    // The lock is gone by now, but a storage that couldn't read the file goes on refusing to
    // write: it would replace contents it has never seen.
    game.Save();
    EXPECT_EQ(engine::ReadFile(file), before);
}

TEST_F(Archive, BelongsToTheGameThatWasStartedFirst) {
    Game first;
    first.Read();
    // The phrase doesn't matter, since the second storage doesn't get as far as decrypting. A file
    // held by another game must not be mistaken for a damaged one and put aside.
    IDataPersistenceStorage second("the same phrase, or another one", file);
    int warnings = 0;
    second.OnCannotSave.Connect([&] { warnings++; });
    const auto read = second.ReadAsync();
    first.scene.Run(6);
    EXPECT_TRUE(read.IsDone());
    EXPECT_EQ(warnings, 1);
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
    // The participant is known to the first game too, but wasn't restored there. So neither
    // storage may let its 1 replace the 500.
    second.WriteAsync(first.Add("Currency", 1));
    first.scene.Frames(5);
    EXPECT_THAT(FilesBeside(), testing::IsEmpty());
    EXPECT_EQ(first.storage.RuntimeCache()->idToSaveData.At("Currency").Unbox<Purse>().emblems,
              500);
}

TEST_F(Archive, BelongsToTheFirstGameBeforeAnythingWasSaved) {
    // Without a file there is nothing to read, yet the first game has to claim the place, or both
    // would begin an archive and overwrite each other's.
    fs::remove_all(file.parent_path());
    Game first;
    first.Read();
    IDataPersistenceStorage second("a phrase", file);
    int warnings = 0;
    second.OnCannotSave.Connect([&] { warnings++; });
    second.ReadAsync();
    first.scene.Run(6);
    EXPECT_EQ(warnings, 1);
    engine::Log::Clear();
}

TEST_F(Archive, IsPutAsideEvenWhenThatFailsAtFirst) {
    // Seven bytes are shorter than the smallest archive of three blocks, so it is refused for its
    // length.
    engine::WriteFile(file, "damaged");
    Game game;
    game.Add("Currency");
    game.Read();
    SetBlocked(true);
    // Neither putting aside nor writing can succeed now. The storage has to remember that the
    // damaged file is still in its place, or the next save would replace it without a copy.
    const auto failing = game.Save();
    EXPECT_ANY_THROW(failing.await_resume());
    SetBlocked(false);
    game.Save();
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
    ASSERT_EQ(FilesBeside().size(), 1u);
    EXPECT_EQ(engine::ReadFile(FilesBeside()[0]), "damaged");
}

TEST_F(Archive, WritesAtTheEndOfTheGameWhatWasAskedForBefore) {
    {
        Game game;
        game.Read();
        // No frame passes between the request and the end of the game, so the write is left to the
        // storage's destruction.
        game.storage.WriteAsync(game.Add("Late", 5));
    }
    EXPECT_THAT(Saved(), testing::Contains(Pair("Late", 5)));
}

TEST_F(Archive, WritesWhatWasAskedForBeforeTheGameIsPutAway) {
    std::string written;
    {
        Game game;
        game.Read();
        game.storage.WriteAsync(game.Add("Late", 5));
        game.scene.world.Get<engine::Application>().OnPutAway.Raise();
        // Read right after the signal, without a frame in between: the write has to be finished
        // when Raise returns.
        written = engine::ReadFile(file);
    }
    engine::WriteFile(file, written); // a phone may end it without a word
    EXPECT_THAT(Saved(), testing::Contains(Pair("Late", 5)));
}

// Managers come and go, are restored, earn something and ask for writes in any order, and the game
// may end at any moment. What was won before the last save is there in the next game.
TEST_F(ArchiveOfALife, KeepsProgressInEveryOrder) {
    // The model the archive is compared with: what the latest restored manager of each key has
    // earned, across all lives.
    std::map<std::string, int> won{{"Currency", 500}, {"Mecha", 0}};
    engine::Rng chance(11);
    for (int life = 0; life < 150; life++) {
        Game game;
        std::map<std::string, engine::Ref<Participant>> managers;
        for (int step = chance.IntBelow(0, 40); step > 0; step--) {
            const char* key = chance.IntBelow(0, 2) ? "Currency" : "Mecha";
            Participant* manager = managers[key].Get();
            // A manager that wasn't restored still has 0. Earning or saving from there would count
            // from the wrong number, so both wait for the restoration.
            const bool knowsItsPast = manager && manager->restored > 0;
            switch (chance.IntBelow(0, 9)) {
            case 0:
                game.storage.ReadAsync();
                break;
            case 1:
                game.storage.DispatchAll();
                break;
            case 2:
                game.storage.WriteAllAsync();
                break;
            case 3:
                if (knowsItsPast) game.storage.WriteAsync(*manager);
                break;
            case 4:
                if (knowsItsPast) won[key] = ++manager->purse.emblems;
                break;
            case 5:
                if (manager) manager->Object().Destroy();
                // Lets the destruction take effect, so that the reference is empty and a later
                // step can add a successor.
                game.scene.Frames(1);
                break;
            case 6:
                if (!manager) managers[key] = &game.Add(key);
                break;
            case 7:
                game.scene.Frames(chance.IntThrough(1, 4));
                break;
            case 8:
                if (manager && !knowsItsPast) game.storage.Dispatch(*manager);
                break;
            }
            // Checked after each step, so that a restoration from an outdated entry shows at once
            // and not just in the final file.
            for (const auto& [name, living] : managers)
                if (living && living->restored > 0)
                    ASSERT_EQ(living->purse.emblems, won[name]) << life;
        }
        // The game ends right after this, perhaps before the file was even read. Reading,
        // restoring and writing then have to be made up for at the end.
        game.storage.WriteAllAsync();
    }
    // Guards against a run in which hardly anything was earned: from 500, more than 20 gains must
    // have come together.
    EXPECT_GT(won["Currency"], 520);
    EXPECT_EQ(Saved(), won);
}

// Whatever happens to the file, the game starts with its defaults and puts the old one aside.
// Other damage each time it is run: --gtest_repeat=20 tries ten thousand files.
TEST_F(DamagedArchive, IsPutAside) {
    const std::string whole = engine::ReadFile(file);
    // Counts the repetitions within one process and so gives each its own seed; the first run has
    // seed 0 and can be repeated exactly.
    static uint64_t run = 0;
    engine::Rng chance(run++);
    for (int i = 0; i < 500; i++) {
        std::string damaged = whole;
        const int place = chance.IntBelow(0, int(whole.size()));
        switch (i % 4) {
        case 0:
            // Flips a single bit anywhere. In the salt it yields another key; in the vector it
            // flips the same bit of the first plain block, which belongs to the checksum.
            damaged[size_t(place)] ^= char(1 << chance.IntBelow(0, 8));
            break;
        case 1:
            damaged.resize(size_t(place));
            break;
        case 2:
            // Adds one to three whole blocks, so the length still looks right and the damage has
            // to be found after decrypting.
            damaged.append(size_t(32 * chance.IntThrough(1, 3)), char(i));
            break;
        case 3:
            // Nothing is damaged here, but the phrase doesn't fit, which the storage has to treat
            // in the same way.
            damaged = Seal("another game's progress", "another pass phrase");
            break;
        }
        engine::WriteFile(file, damaged);
        Game game;
        auto& currency = game.Add("Currency", 1);
        game.storage.ReadAsync();
        game.storage.DispatchAll();
        game.Save();
        ASSERT_EQ(currency.restored, 0) << i;
        ASSERT_EQ(engine::Log::ErrorCount(), 1) << i;
        engine::Log::Clear();
        ASSERT_EQ(FilesBeside().size(), 1u) << i;
        ASSERT_EQ(engine::ReadFile(FilesBeside()[0]), damaged) << i;
        // Makes room for the next round, which again expects exactly one file beside the archive.
        fs::remove(FilesBeside()[0]);
    }
    EXPECT_THAT(Saved(), ElementsAre(Pair("Currency", 1)));
}

// Each start finds a whole archive, and at least as new a one as the last that was reported done.
TEST_F(Archive, SurvivesTheDeathOfTheGameAtAnyMoment) {
    // Lies in memory shared by both processes, so what the child reported outlives its death. The
    // 500 is what the fixture has saved.
    struct Report {
        std::atomic<int> saved = 500;
        std::atomic<int> saveLength = 0; // microseconds
        std::atomic<bool> isPlaying = false;
    };
    void* shared =
        mmap(nullptr, sizeof(Report), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& report = *new (shared) Report;
    int deathsWhileWriting = 0;
    engine::Rng chance(7);
    for (int death = 0; death < 200; death++) {
        // Reset before the fork, or the wait below would end at once on the word of the previous
        // child.
        report.isPlaying = false;
        const pid_t child = fork();
        // The child never leaves its loop, so it doesn't reach the fixture's destructor, which
        // would clean up the folder the parent still needs.
        if (child == 0) {
            Game game;
            auto& currency = game.Add("Currency");
            game.Restore();
            while (true) {
                const auto began = std::chrono::steady_clock::now();
                currency.purse.emblems++;
                // A thousand copies of the same number as the emblems: an archive mixed from two
                // saves would show different ones.
                currency.purse.mechas.assign(1000, uint32_t(currency.purse.emblems));
                const auto written = game.storage.WriteAllAsync();
                while (!written.IsDone()) game.scene.Frames(1);
                // Told only after the task has ended. A child killed between the two leaves a
                // newer archive than reported, hence the comparison below allows more than this
                // number.
                report.saved = currency.purse.emblems;
                const auto length = std::chrono::steady_clock::now() - began;
                report.saveLength =
                    int(std::chrono::duration_cast<std::chrono::microseconds>(length).count());
                report.isPlaying = true;
            }
        }
        // Waits for the first finished save, at most 100,000 times 100 microseconds, which is ten
        // seconds.
        for (int wait = 0; wait < 100000 && !report.isPlaying; wait++) usleep(100);
        // Up to twice the length of a save, so that death may strike in any part of one: with 500
        // microseconds it comes after 0 to 999.
        usleep(useconds_t(chance.IntBelow(0, 2 * report.saveLength))); // slow machines save slowly
        kill(child, SIGKILL);
        // The child has to be gone entirely before the next game starts, because its lock on the
        // file lasts as long as it does.
        waitpid(child, nullptr, 0);

        // Counted before the next game starts, since that one has to clear away what an
        // interrupted write has left.
        deathsWhileWriting += int(FilesBeside().size());
        Game game;
        auto& currency = game.Add("Currency");
        game.Restore();
        ASSERT_TRUE(FilesBeside().empty());
        ASSERT_GE(currency.purse.emblems, report.saved) << death;
        ASSERT_THAT(currency.purse.mechas, testing::Each(uint32_t(currency.purse.emblems)));
    }
    EXPECT_GT(report.saved, 500);
    // Without a single death during a write the test would have shown nothing.
    EXPECT_GT(deathsWhileWriting, 0);
    munmap(shared, sizeof(Report));
}
