#pragma once

#include <string>
#include <string_view>

namespace Kelvane {

// "1.4.2.17", perhaps with flags or a branch: "1.4.2.17.beta", "1.4.2.17_dev". The last number
// begins anew whenever one of the others is written.
class GameVersion {
public:
    enum class Element { MajorIdx, ModuleIdx, SaveIdx, FuncIdx, OptionalFlags, OptionalBranchMark };

    GameVersion() = default;
    // The first version that stands anywhere in the text; throws when there is none. Flags may hold
    // "_", so they take in a branch that follows them.
    explicit GameVersion(std::string_view _budleVersion);

    int MajorIdx() const { return m_majorIdx; }
    int ModuleIdx() const { return m_moduleIdx; }
    int SaveIdx() const { return m_saveIdx; }
    std::string ToString() const;
    bool operator==(const GameVersion&) const = default;

    void SetMajorIdx(int value) { Set(m_majorIdx, value); }
    void SetModuleIdx(int value) { Set(m_moduleIdx, value); }
    void SetSaveIdx(int value) { Set(m_saveIdx, value); }

    // One up, or one down as far as 0. Only the numbers can.
    void Add(Element element);
    void Substract(Element element);

    int FuncIdx = 0;
    std::string OptionalFlags;
    std::string OptionalBranchMark;

private:
    int& Number(Element element);
    void Set(int& number, int value);

    int m_majorIdx = 0;
    int m_moduleIdx = 0;
    int m_saveIdx = 0;
};

} // namespace Kelvane
