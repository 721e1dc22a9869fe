/*
 * Checks the containers and sequence helpers: a dictionary in insertion order, edits of lists and
 * sets under keys, endless cursors, random picks and filters by key. The tests concentrate on the
 * edges, such as empty sources, absent keys, wrapping around and indexes out of range. Random
 * results are judged by what must hold for any draw, or by a bound that chance hardly ever breaks.
 */
#include "engine/content/field_json.h"
#include "foundation/collections/dictionary_extensions.h"
#include "foundation/collections/iterators.h"
#include "foundation/collections/serializable_dictionary.h"

#include <gmock/gmock.h>
#include <map>
#include <nlohmann/json.hpp>

using namespace Kelvane;
using namespace Kelvane::EnumerableExtensions;
using testing::ElementsAre;
using testing::UnorderedElementsAre;
using Words = std::vector<std::string>;

// Describe registers the dictionary as a field, which is what lets the reader and writer of
// records find it.
struct Prices {
    SerializableDictionary<std::string, int> byName;
    static void Describe(engine::Fields<Prices>& fields) { fields.Add<&Prices::byName>(); }
};

TEST(SerializableDictionary, KeepsTheOrderInWhichKeysCame) {
    SerializableDictionary<std::string, int> prices{{"c", 1}, {"a", 2}, {"b", 3}};
    // Writing to a key that exists keeps its place, so "a" stays second.
    prices["a"] = 7;
    EXPECT_THAT(prices.Keys(), ElementsAre("c", "a", "b"));
    EXPECT_THAT(prices.Values(), ElementsAre(1, 7, 3));
    EXPECT_THROW(prices.Add("b", 0), std::invalid_argument);
    EXPECT_TRUE(prices.Remove("c"));
    EXPECT_FALSE(prices.Remove("c"));
    // Removing "c" moves "b" from position 2 to 1; this finds it only if the stored positions were
    // renumbered.
    EXPECT_EQ(prices.At("b"), 3);
    EXPECT_THROW(prices.At("c"), std::out_of_range);
    prices.Add("c", 4);
    EXPECT_THAT(prices.Keys(), ElementsAre("a", "b", "c"));
}

TEST(SerializableDictionary, IsAFieldLikeAnyMap) {
    Prices prices;
    engine::ReadRecord(prices, engine::Json::parse(R"({"byName": {"z": 1, "m": 2, "a": 3}})"));
    // Neither alphabetical nor reversed, so a sorted map on the way in or out would be noticed.
    EXPECT_THAT(prices.byName.Keys(), ElementsAre("z", "m", "a"));
    EXPECT_EQ(engine::WriteFields(engine::ClassOf<Prices>(), &prices).dump(),
              R"({"byName":{"z":1,"m":2,"a":3}})");
}

TEST(DictionaryExtensions, KeepListsAndSetsUnderTheirKeys) {
    std::map<int, Words> lists;
    std::map<int, std::set<std::string>> sets;
    // The second round gives the same element again: the list grows to two, the set stays at one.
    for (int i = 0; i < 2; i++) {
        DictionaryExtensions::AddOrUpdate(lists, 1, "a");
        DictionaryExtensions::AddOrUpdate(sets, 1, "a");
    }
    EXPECT_EQ(lists[1].size(), 2u);
    EXPECT_EQ(sets[1].size(), 1u);
    EXPECT_TRUE(DictionaryExtensions::Remove(sets, 1, "a"));
    EXPECT_FALSE(DictionaryExtensions::Remove(sets, 2, "a"));
    // Key 1 is still there with an empty set. Empty means that no key holds an element, not that
    // there are no keys.
    EXPECT_TRUE(DictionaryExtensions::IsEmpty(sets));
    EXPECT_FALSE(DictionaryExtensions::IsEmpty(lists));
}

TEST(LoopIterator, GoesRoundBothWays) {
    LoopIterator<std::string> letters({"a", "b", "c"});
    // The index starts at -1, before the first element, where there is nothing to read.
    EXPECT_THROW(letters.Current(), std::out_of_range);
    for (const char* expected : {"a", "b", "c", "a"}) EXPECT_EQ(letters.MoveNext(), expected);
    // The cursor stands on the first "a", so the step back wraps to "c".
    for (const char* expected : {"c", "b"}) EXPECT_EQ(letters.MoveLast(), expected);
    letters.Reset();
    EXPECT_EQ(letters.Current(), "a");
    EXPECT_EQ(letters.MoveNext(), "b");
    // From -1 a step back also wraps to the end.
    EXPECT_EQ(LoopIterator<std::string>({"a", "b", "c"}).MoveLast(), "c");
    EXPECT_THROW(LoopIterator<int>({}).MoveNext(), std::out_of_range);
}

TEST(ShuffleLoopIterator, VisitsAllOnceInEachRound) {
    ShuffleLoopIterator<int> numbers({1, 2, 3, 4, 5, 6});
    std::set<std::vector<int>> orders;
    for (int round = 0; round < 20; round++) {
        std::vector<int> order;
        for (int i = 0; i < 6; i++) order.push_back(numbers.MoveNext());
        EXPECT_THAT(order, UnorderedElementsAre(1, 2, 3, 4, 5, 6));
        orders.insert(order);
    }
    // Six elements have 720 orders, so 20 rounds rarely repeat one; 16 different ones leave ample
    // room for chance.
    EXPECT_GT(orders.size(), 15u);
    const int last = numbers.Current();
    // 120 moves end on the last place of a round. Going back one and forward again crosses no
    // wrap, so no new shuffle comes between.
    numbers.Revoke();
    EXPECT_EQ(numbers.MoveNext(), last);
}

TEST(Sequences, PickDifferentElements) {
    const Words letters{"a", "b", "c", "d"};
    EXPECT_THAT(letters, testing::Contains(PickRandom(letters)));
    EXPECT_EQ(PickRandom(std::vector<int>()), 0);
    const Words three = PickRandom(letters, 3);
    EXPECT_EQ(std::set(three.begin(), three.end()).size(), 3u);
    // Asking for more than there is gives everything once; a negative count is taken as 0.
    EXPECT_THAT(PickRandom(letters, 9), UnorderedElementsAre("a", "b", "c", "d"));
    EXPECT_TRUE(PickRandom(letters, -1).empty());
}

TEST(Sequences, FilterByKeyAnewInEachWalk) {
    const Words words{"apple", "avocado", "banana", "apricot"};
    const auto firstLetter = [](const std::string& word) { return word[0]; };
    auto distinct = DistinctBy(words, firstLetter);
    auto repeats = FindDuplicates(words, firstLetter);
    // The keys seen belong to the iterator and not to the view, so the second walk finds the same
    // elements.
    for (int walk = 0; walk < 2; walk++) {
        Words found;
        for (const auto& word : distinct) found.push_back(word);
        EXPECT_THAT(found, ElementsAre("apple", "banana"));
        found.clear();
        for (const auto& word : repeats) found.push_back(word);
        EXPECT_THAT(found, ElementsAre("avocado", "apricot"));
    }
}

TEST(Sequences, KeepATemporaryListAlive) {
    Words found;
    // The filter takes ownership of a temporary list; a mere reference to it would dangle before
    // the first step of the loop.
    for (const auto& word : FindDuplicates(Words{"a", "b", "a"})) found.push_back(word);
    EXPECT_THAT(found, ElementsAre("a"));
}

TEST(Sequences, RemoveByPositionOrNotAtAll) {
    Words letters{"a", "a", "b", "c"};
    // Erased from the back, 3 before 1, so the first removal doesn't shift the second place.
    RemoveAt(letters, {1, 3});
    EXPECT_THAT(letters, ElementsAre("a", "b"));
    // Index 2 is checked before anything is erased, so the valid index 0 isn't removed either.
    EXPECT_THROW(RemoveAt(letters, {0, 2}), std::out_of_range);
    EXPECT_THROW(RemoveAt(letters, {-1}), std::out_of_range);
    EXPECT_THAT(letters, ElementsAre("a", "b"));
}
