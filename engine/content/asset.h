#pragma once

#include "engine/class_info.h"
#include "engine/ref.h"

#include <string>
#include <vector>

namespace engine {

// The last part of a key.
inline std::string NameInKey(const std::string& key) { return key.substr(key.rfind('/') + 1); }

// Something that was made before the game began: a picture, a sound, a table. It is resident and
// has one instance, found by its key: the path below content/ without the extension. Its labels
// are the folders on that path.
class Asset : public Identified {
public:
    static void Describe(Fields<Asset>&) {}

    const std::string& Key() const { return m_key; }
    std::string Name() const { return NameInKey(m_key); }
    const std::vector<std::string>& Labels() const { return m_labels; }

    // Its own set-up, before anybody gets it. What it refers to is there, but may not have had its
    // own set-up yet.
    virtual void OnLoaded() {}

private:
    friend class Catalogue;

    std::string m_key;
    std::vector<std::string> m_labels;
};

} // namespace engine
