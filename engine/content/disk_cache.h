#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

// The same on every machine.
uint64_t HashOf(std::string_view text, uint64_t seed = 0);

// What takes long to make from a text is kept between starts, in the user's cache folder. There is
// one file for each name; it is made anew when the hash of what it was made from has changed.
//     auto samples = Cached<float>("sounds/" + Key(), HashOf(recipe, k_version), [&] { ... });
// May be called from any thread. Without a folder to write to everything works, only slower.
template <class T>
std::vector<T> Cached(const std::string& name, uint64_t hash,
                      const std::function<std::vector<T>()>& make);

bool IsCached(const std::string& name, uint64_t hash);

namespace detail {

// Asks for the place of as many bytes as there are; false when there is nothing fit to use.
bool ReadCached(const std::string& name, uint64_t hash,
                const std::function<void*(size_t size)>& place);
void WriteCached(const std::string& name, uint64_t hash, const void* data, size_t size);

} // namespace detail

template <class T>
std::vector<T> Cached(const std::string& name, uint64_t hash,
                      const std::function<std::vector<T>()>& make) {
    static_assert(std::is_trivially_copyable_v<T>);
    std::vector<T> values;
    const auto place = [&](size_t size) {
        values.resize((size + sizeof(T) - 1) / sizeof(T)); // whatever the size in the file is
        return static_cast<void*>(values.data());
    };
    if (detail::ReadCached(name, hash, place)) return values;
    values = make();
    detail::WriteCached(name, hash, values.data(), values.size() * sizeof(T));
    return values;
}

} // namespace engine
