#pragma once

#include "engine/world.h"
#include "foundation/collections/serializable_dictionary.h"
#include "foundation/persistence/persistable.h"

#include <deque>
#include <filesystem>
#include <optional>

namespace Kelvane {

// Everything that outlives a run, in one encrypted file. The storage remembers it all, gives each
// participant its part back and writes the file anew when a participant asks for it.
//
// Whatever the order in which they meet: nothing is written or restored before the file was read,
// and what nobody has restored yet is never replaced. The file is always a whole one, the old or
// the new. One that can't be understood is put aside, one that can't be read stays untouched.
class LocalDataPersistenceStorage {
public:
    struct SaveData {
        int64_t timestamp = 0; // local time of the latest request to write
        std::string version;   // of the game that began the archive
        SerializableDictionary<std::string, PersistentData> idToSaveData;

        static void Describe(engine::Fields<SaveData>& fields);
    };

    // What is won from now on will be lost: another game holds the file, or the disk is full. Told
    // once, and again when a later write fails after others have not.
    engine::Signal<> OnCannotSave;
    engine::Signal<> OnStartsAnew; // the file is damaged; the next save puts it aside

    LocalDataPersistenceStorage(std::string password, std::filesystem::path saveFilePath);
    ~LocalDataPersistenceStorage();

    bool IsReading() const { return m_state == State::Reading; }
    bool IsWriting() const { return m_isWriting; }
    const SaveData* RuntimeCache() const { return m_cached ? &*m_cached : nullptr; }
    bool HasEntry(const std::string& key) const {
        return m_cached && m_cached->idToSaveData.ContainsKey(key);
    }

    // Reads once. The task ends when the archive was read, or there is none to be read: whoever
    // depends on it awaits this, as often as needed.
    engine::Task<> ReadAsync();

    // One object for each key: another one is ignored until the first is destroyed, whose last
    // state is kept for it.
    void RegisterService(IPersistable& savableObj);

    // Does nothing without an archive; an archive without an entry for the target is an error.
    void Dispatch(IPersistable& target);
    // Restores all participants. Who registers afterwards is restored at once.
    void DispatchAll();

    // The tasks end when the file holds what was asked for.
    engine::Task<> WriteAsync(IPersistable& target);
    engine::Task<> WriteAllAsync();
    void WriteAtOnce(); // what was asked for and isn't in the file yet

private:
    enum class State { Unread, Reading, Ready };

    struct Participant {
        std::string key;
        engine::Ref<IPersistable> object;
        engine::Ref<const engine::Component> component; // the same, unless it is none
        bool ownsEntry = false; // the entry was restored into it or came from it
    };

    // Shared with the workers that write it.
    struct File;

    engine::Task<> Read();
    engine::Task<> WaitUntilFree() const;
    void EndRead();
    void DoWhatWaited();

    bool Admit(IPersistable& savableObj); // false while another one has its key
    SaveData& Cache();
    Participant* Find(const std::string& key);
    template <class Restore> void Restoring(Restore restore);
    void Restore(IPersistable& target);
    void RestoreAll();
    void Store(const std::string& key, PersistentData data);
    void Keep(const Participant& participant);
    void Keep(const IPersistable& target);
    void KeepAll();
    void KeepSleeping(const engine::SceneObject& object, const engine::Component* component);

    engine::Task<> AskForWrite();
    engine::Task<> Write();
    std::function<void()> WriteOfCache();

    std::string m_password;
    std::shared_ptr<File> m_file;
    State m_state = State::Unread;
    engine::TaskSource<> m_readEnded;
    bool m_mayWrite = true;

    std::optional<SaveData> m_cached;
    std::deque<Participant> m_participants; // in the order in which they came
    bool m_wasDispatched = false;
    bool m_isRestoring = false;

    // Asked for before the read has ended, or while participants are restored.
    std::vector<std::pair<std::string, PersistentData>> m_earlySnapshots;
    std::vector<engine::Ref<IPersistable>> m_earlyDispatches;
    std::vector<engine::Ref<IPersistable>> m_lateSnapshots;
    bool m_dispatchIsAskedFor = false;
    bool m_fullWriteIsAskedFor = false;

    bool m_cacheIsNewer = false; // than the file
    bool m_isWriting = false;
    bool m_isFailing = false;
    uint64_t m_writes = 0;
    engine::TaskSource<> m_written; // the next write

    engine::ScopedConnection m_sleeping;
};

using IDataPersistenceStorage = LocalDataPersistenceStorage;

} // namespace Kelvane

// Holds the archive as long as the game runs.
class SaveManager : public engine::System {
public:
    explicit SaveManager(engine::World&);
    static SaveManager& Instance() { return engine::World::Current().Get<SaveManager>(); }

    Kelvane::IDataPersistenceStorage& PersistentSave() { return m_persistentSave; }

private:
    Kelvane::LocalDataPersistenceStorage m_persistentSave;
    engine::ScopedConnection m_puttingAway;
};
