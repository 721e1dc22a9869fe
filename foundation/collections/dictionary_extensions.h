#pragma once

#include <algorithm>

// For dictionaries whose values are lists or sets.
namespace DictionaryExtensions {

// A set takes an element once, a list as often as it is given.
template <class Dictionary, class Element>
void AddOrUpdate(Dictionary& dictionary, const typename Dictionary::key_type& key,
                 Element element) {
    auto& elements = dictionary[key];
    elements.insert(elements.end(), std::move(element));
}

// Takes the first such element away; the key stays with what is left.
template <class Dictionary, class Element>
bool Remove(Dictionary& dictionary, const typename Dictionary::key_type& key,
            const Element& element) {
    const auto pair = dictionary.find(key);
    if (pair == dictionary.end()) return false;
    const auto place = std::ranges::find(pair->second, element);
    if (place == pair->second.end()) return false;
    pair->second.erase(place);
    return true;
}

// Stops at the first key that is there already.
template <class Dictionary> void AddRange(Dictionary& dictionary, const Dictionary& source) {
    for (const auto& [key, value] : source) dictionary.Add(key, value);
}

template <class Dictionary> bool IsEmpty(const Dictionary& dictionary) {
    return std::ranges::all_of(dictionary, [](auto& pair) { return pair.second.empty(); });
}

} // namespace DictionaryExtensions
