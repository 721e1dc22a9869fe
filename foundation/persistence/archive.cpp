/*
 * Keeps the states of objects, each under its key, in one sealed file. Everything passes through
 * m_cached: a read fills it, Restore hands its entries out, Store takes new states in, and a write
 * encodes it and saves it on a worker. Requests that come before the read has ended, or while
 * states are being restored, wait in queues and flags until EndRead or DoWhatWaited serves them. A
 * participant's ownsEntry tells whether its present state may replace the entry in the archive.
 */
#include "foundation/persistence/archive.h"

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/content/cbor.h"
#include "engine/content/field_json.h"
#include "engine/storage/files.h"
#include "foundation/numeric/game_version.h"
#include "foundation/persistence/cipher.h"
#include "foundation/persistence/io_helper.h"

#include <mutex>
#include <nlohmann/json.hpp>

namespace Kelvane {

namespace fs = std::filesystem;
using engine::Task;

static constexpr double k_longestWait = 5; // seconds, for others to let go of the file

// ---- The file

struct LocalDataPersistenceStorage::File {
    const fs::path path;
    engine::FolderLock owner; // a second game would write over what this one saves
    std::mutex mutex;
    uint64_t lastWrite = 0;
    // Set when the content made no sense. The next Write then renames that file before it puts a
    // new one in its place.
    bool isUnreadable = false;
    bool wasCopied = false;

    // Runs on a worker or, from WriteAtOnce, on the calling thread, hence the lock. If document 2
    // is written in a hurry while job 1 still waits, job 1 finds lastWrite at 2 and drops its
    // older state. lastWrite moves only after a success.
    void Write(uint64_t number, const std::string& document, const std::string& password) {
        const std::scoped_lock lock(mutex);
        if (number < lastWrite) return; // a later one was faster
        if (isUnreadable) IOHelper::RenameFile(path, NameAside().filename());
        engine::WriteFile(path, Seal(document, password));
        isUnreadable = false;
        lastWrite = number;
    }

    // Copies at most once. A failed copy leaves wasCopied false, so the next call tries again. The
    // lock keeps Write from replacing the file meanwhile.
    void CopyAside() {
        const std::scoped_lock lock(mutex);
        if (wasCopied) return;
        std::error_code problem;
        wasCopied = fs::copy_file(path, NameAside(), problem);
        if (!wasCopied) engine::LogError("The archive can't be copied: {}", problem.message());
    }

    // A name that no earlier one has taken.
    fs::path NameAside() const {
        // With .kept1 and .kept2 taken, the result is .kept3. The name isn't reserved, so callers
        // hold the mutex until they have used it.
        for (int number = 1;; number++) {
            fs::path aside = path.string() + ".kept" + std::to_string(number);
            if (!fs::exists(aside)) return aside;
        }
    }
};

void LocalDataPersistenceStorage::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::timestamp, &SaveData::version, &SaveData::idToSaveData>();
}

// Nothing is read yet: the first ReadAsync, DispatchAll or request for a write starts that.
LocalDataPersistenceStorage::LocalDataPersistenceStorage(std::string password,
                                                         fs::path saveFilePath)
    : m_password(std::move(password)), m_file(new File{std::move(saveFilePath)}) {
    m_sleeping = engine::World::Current().BeforeSleep.Connect(
        [this](engine::SceneObject& object, engine::Component* component) {
            KeepSleeping(object, component);
        });
}

LocalDataPersistenceStorage::~LocalDataPersistenceStorage() { WriteAtOnce(); }

// Writes the cache before it returns, without asking participants for their state. A write under
// way counts as unsaved, because m_cacheIsNewer was cleared when it began and its job may not have
// finished. Nothing may be thrown, since the destructor calls this.
void LocalDataPersistenceStorage::WriteAtOnce() {
    if (m_state != State::Ready || !m_mayWrite || (!m_cacheIsNewer && !m_isWriting)) return;
    try {
        WriteOfCache()();
    } catch (...) {
        engine::LogCurrentException("while the archive was written in a hurry");
    }
}

// ---- Reading

Task<> LocalDataPersistenceStorage::ReadAsync() {
    // Later callers share the one read. The task finishes after a failed read too; the signals and
    // the log tell of the failure.
    if (m_state == State::Unread) Read();
    return m_readEnded.GetTask();
}

Task<> LocalDataPersistenceStorage::WaitUntilFree() const {
    const double end = engine::RealNow() + k_longestWait;
    // The file is looked at only once the folder is held. After 5 seconds this throws a
    // filesystem_error, which Read takes as a file to leave alone and Write as a failed save.
    while (!m_file->owner.Take(m_file->path.parent_path()) || engine::IsLocked(m_file->path)) {
        if (engine::RealNow() >= end)
            throw fs::filesystem_error("another program holds it", m_file->path,
                                       std::make_error_code(std::errc::device_or_resource_busy));
        co_await engine::NextFrame();
    }
}

Task<> LocalDataPersistenceStorage::Read() {
    m_state = State::Reading;
    std::error_code problem; // is told when something can't be saved
    fs::create_directories(m_file->path.parent_path(), problem); // or nobody could hold it
    try {
        co_await WaitUntilFree();
        // Has to come after the wait, or the leftovers might belong to another game that is still
        // writing.
        engine::RemoveUnfinishedWrites(m_file->path);
        if (fs::exists(m_file->path)) {
            const std::string document = co_await IOHelper::ReadAsync(m_file->path, m_password);
            // Filled as a local first: if parsing throws halfway, m_cached stays empty instead of
            // half filled.
            SaveData saved;
            engine::ReadRecord(saved, engine::ParseCbor(document));
            m_cached = std::move(saved);
        }
    } catch (const std::system_error& problem) {
        // This handler must stand before the one for std::exception, its base. The file was out of
        // reach rather than damaged, so its content must not be replaced.
        m_mayWrite = false;
        engine::LogError("The archive can't be read: {}. It stays as it is, and nothing is saved "
                         "until the next start.",
                         problem.what());
        OnCannotSave.Raise();
    } catch (const std::exception& problem) {
        m_file->isUnreadable = true;
        engine::LogError("{} can't be understood: {}. All progress starts anew; the next save "
                         "puts the old one aside.",
                         m_file->path.string(), problem.what());
        OnStartsAnew.Raise();
    }
    EndRead();
}

void LocalDataPersistenceStorage::EndRead() {
    // The order matters. Early snapshots are newer than the file, so they replace its entries
    // before anything is restored. Early dispatches without an entry are passed over. Whoever
    // waits for the read is told last, when the states are in place.
    m_state = State::Ready;
    for (auto& [key, data] : std::exchange(m_earlySnapshots, {})) Store(key, std::move(data));
    Restoring([this] {
        for (const auto& target : std::exchange(m_earlyDispatches, {}))
            if (target && HasEntry(target->Key())) Restore(*target);
        if (std::exchange(m_dispatchIsAskedFor, false)) RestoreAll();
    });
    m_readEnded.Finish();
}

// ---- Participants

void LocalDataPersistenceStorage::RegisterService(IPersistable& savableObj) {
    // Admit refuses while another living object has the key. The try on the next frame is the last
    // one.
    if (Admit(savableObj)) return;
    // Whoever has its key may end with this frame.
    engine::World::Current().OnNextFrame([&, this] { Admit(savableObj); }, &savableObj);
}

bool LocalDataPersistenceStorage::Admit(IPersistable& savableObj) {
    const engine::Ref<IPersistable> object(&savableObj);
    const std::string key = savableObj.Key();
    if (!object) throw std::logic_error(key + " must be Identified to take part in the archive");

    Participant* participant = Find(key);
    if (participant && participant->object) return participant->object == object;
    if (!participant) participant = &m_participants.emplace_back(Participant{key});
    participant->object = object;
    participant->component = dynamic_cast<const engine::Component*>(&savableObj);
    // A successor takes over the row of a dead object, but not its claim to the entry: until it is
    // restored or stored itself, Keep leaves the entry alone.
    participant->ownsEntry = false;
    if (m_wasDispatched && HasEntry(key)) Restoring([&] { Restore(savableObj); });
    return true;
}

LocalDataPersistenceStorage::Participant*
LocalDataPersistenceStorage::Find(const std::string& key) {
    const auto found = std::ranges::find(m_participants, key, &Participant::key);
    return found == m_participants.end() ? nullptr : &*found;
}

// Without an archive that could be read, the cache begins empty, with the version of the running
// game.
LocalDataPersistenceStorage::SaveData& LocalDataPersistenceStorage::Cache() {
    if (!m_cached) m_cached = SaveData{.version = PersistentData().Version};
    return *m_cached;
}

void LocalDataPersistenceStorage::Store(const std::string& key, PersistentData data) {
    Cache().idToSaveData[key] = std::move(data);
    if (Participant* participant = Find(key)) participant->ownsEntry = true;
}

// Takes a participant's present state, unless that is not yet what the archive holds for it.
void LocalDataPersistenceStorage::Keep(const Participant& participant) {
    // Say the archive holds 50 coins and a new purse, not yet restored, has 0. ownsEntry is still
    // false and the entry exists, so a full save leaves the 50 alone.
    if (participant.object && (participant.ownsEntry || !HasEntry(participant.key)))
        Keep(*participant.object);
}

// One that fails to tell its state keeps the entry that it has.
void LocalDataPersistenceStorage::Keep(const IPersistable& target) {
    try {
        Store(target.Key(), target.Persist());
    } catch (...) {
        engine::LogCurrentException("while " + target.Key() + " was saved");
    }
}

// Entries that nobody has asked for yet stay: their owner may be made late in the game.
void LocalDataPersistenceStorage::KeepAll() {
    for (const Participant& participant : m_participants) Keep(participant);
}

// Takes the state into the cache while the object can still be asked, but requests no write. With
// a component just that one is taken, without it the participants below the object.
void LocalDataPersistenceStorage::KeepSleeping(const engine::SceneObject& object,
                                               const engine::Component* component) {
    if (m_state != State::Ready) return;
    for (const Participant& participant : m_participants) {
        const engine::Component* sleeping = participant.component.Get();
        if (!sleeping) continue;
        if (component ? sleeping == component : sleeping->Object().IsBelow(object))
            Keep(participant);
    }
}

// Before the read has ended the request waits for EndRead. Afterwards a missing entry throws, but
// with no cache at all nothing happens and the target keeps its state.
void LocalDataPersistenceStorage::Dispatch(IPersistable& target) {
    if (m_state != State::Ready) {
        m_earlyDispatches.emplace_back(&target);
        return;
    }
    if (!m_cached) return;
    if (!HasEntry(target.Key()))
        throw std::out_of_range("the archive has no entry " + target.Key());
    Restoring([&] { Restore(target); });
}

void LocalDataPersistenceStorage::DispatchAll() {
    if (m_state == State::Ready) return Restoring([this] { RestoreAll(); });
    m_dispatchIsAskedFor = true;
    ReadAsync();
}

// Nothing is written meanwhile: half of the participants may not have their state yet.
template <class Restore> void LocalDataPersistenceStorage::Restoring(Restore restore) {
    // Calls can nest: a participant that is being restored may register another, which Admit
    // restores in turn. The inner call finds the flag set and leaves it set, so only the outermost
    // one lets the waiting writes go.
    const bool wasRestoring = std::exchange(m_isRestoring, true);
    restore();
    m_isRestoring = wasRestoring;
    if (!m_isRestoring) DoWhatWaited();
}

void LocalDataPersistenceStorage::RestoreAll() {
    // Set before the loop, so that Admit restores whoever registers during it. Such newcomers can
    // make the list grow, which is why the loop goes by index up to a fixed count.
    m_wasDispatched = true;
    const size_t count = m_participants.size(); // later ones are restored as they come
    for (size_t i = 0; i < count; i++) {
        const Participant& participant = m_participants[i];
        if (participant.ownsEntry) Keep(participant); // it lives on, and knows more than the cache
        if (participant.object && HasEntry(participant.key)) Restore(*participant.object);
    }
}

// What can't be read as a version may be anything.
static bool IsOfANewerGame(const PersistentData& data) try {
    const auto numbers = [](const std::string& text) {
        const GameVersion version(text);
        return std::array{version.MajorIdx(), version.ModuleIdx(), version.SaveIdx(),
                          version.FuncIdx};
    };
    return numbers(data.Version) > numbers(PersistentData().Version);
} catch (const std::logic_error&) {
    return true;
}

// A participant that can't be restored goes on as it is, and is saved like that from now on.
void LocalDataPersistenceStorage::Restore(IPersistable& target) {
    const std::string key = target.Key();
    // A copy, because the cache can change while the target restores itself, for example through
    // KeepSleeping.
    const PersistentData data = Cache().idToSaveData.At(key);
    if (IsOfANewerGame(data)) m_file->CopyAside(); // it may hold more than this one knows
    try {
        target.Restore(data);
    } catch (...) {
        engine::LogCurrentException("while " + key + " was restored from the archive");
        m_file->CopyAside();
    }
    if (Participant* participant = Find(key)) participant->ownsEntry = true;
}

// ---- Writing

Task<> LocalDataPersistenceStorage::WriteAsync(IPersistable& target) {
    // During a restore only the target is noted and asked for its state afterwards, as it may be
    // half restored now. Before the read has ended the state is taken at once and stored by
    // EndRead, so the target needn't live that long.
    if (m_isRestoring)
        m_lateSnapshots.emplace_back(&target);
    else if (m_state == State::Ready)
        Store(target.Key(), target.Persist());
    else
        m_earlySnapshots.emplace_back(target.Key(), target.Persist());
    return AskForWrite();
}

Task<> LocalDataPersistenceStorage::WriteAllAsync() {
    if (m_isRestoring || m_state != State::Ready)
        m_fullWriteIsAskedFor = true;
    else
        KeepAll();
    return AskForWrite();
}

Task<> LocalDataPersistenceStorage::AskForWrite() {
    // Taken first, because DoWhatWaited may finish m_written or start the write that swaps it for
    // a new one.
    const Task<> written = m_written.GetTask();
    m_cacheIsNewer = true;
    // The archive is read before it is written, or the entries in it would be lost.
    if (m_state == State::Unread) ReadAsync();
    if (m_state == State::Ready && !m_isRestoring) DoWhatWaited();
    return written;
}

void LocalDataPersistenceStorage::DoWhatWaited() {
    for (const auto& target : std::exchange(m_lateSnapshots, {}))
        if (target) Keep(*target);
    if (std::exchange(m_fullWriteIsAskedFor, false)) KeepAll();
    if (!m_cacheIsNewer) return;

    // A running Write needs no second start: it checks m_cacheIsNewer again before it ends. If
    // writing is barred, the tasks finish although no file was written.
    if (!m_mayWrite)
        m_written.Finish(); // the failed read has told it
    else if (!m_isWriting)
        Write();
}

Task<> LocalDataPersistenceStorage::Write() {
    m_isWriting = true;
    co_await engine::NextFrame(); // all requests of a frame make one file
    while (std::exchange(m_cacheIsNewer, false)) {
        // Swapped before the wait, so requests that come during this write get the new source and
        // another round. Three requests in one frame share one source and one file.
        auto written = std::exchange(m_written, {});
        try {
            co_await WaitUntilFree();
            // WriteOfCache encodes on this thread; only the job that it returns goes to the
            // worker.
            co_await engine::OnWorker(WriteOfCache());
            m_isFailing = false;
            written.Finish();
        } catch (...) {
            // A row of failures raises the signal once; a successful write arms it again.
            if (!std::exchange(m_isFailing, true)) OnCannotSave.Raise();
            written.Fail(std::current_exception());
        }
    }
    m_isWriting = false;
    m_cacheIsNewer = m_isFailing; // the next request tries it again, or the end of the game
}

// Encodes at once, the rest may happen on any thread.
std::function<void()> LocalDataPersistenceStorage::WriteOfCache() {
    Cache().timestamp = engine::LocalTime();
    std::string document;
    engine::Json::to_cbor(engine::WriteFields(engine::ClassOf<SaveData>(), &Cache()), document);
    // The numbers follow the order of encoding, which File::Write relies on. The job has its own
    // document and doesn't refer to this object, so the cache may change while it runs.
    return [file = m_file, number = ++m_writes, document = std::move(document),
            password = m_password] { file->Write(number, document, password); };
}

} // namespace Kelvane

SaveManager::SaveManager(engine::World& world)
    : m_persistentSave(ARCHIVE_PASS_PHRASE, ZoDirovu::ConstString::SavePath() / "RaZuvazed.sav") {
    // WriteAtOnce does its work within this call, whereas an ordinary write would first wait for
    // another frame.
    m_puttingAway = world.Get<engine::Application>().OnPutAway.Connect(
        [this] { m_persistentSave.WriteAtOnce(); });
}
