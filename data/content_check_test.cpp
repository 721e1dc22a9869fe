/*
 * Checks the game's content as a whole: words in each language, ids that refer to each other,
 * values that play depends on, and pictures. The content is loaded once for the suite; each test
 * then gets a fresh scene in which the fixture instantiates the table and colour templates,
 * initializes the database and reports its failures. Tests read the tables through the singletons
 * held by the fixture, or go to the catalogue where they need the assets themselves. Where the
 * words of the current locale matter, InEachLanguage switches it and lets frames pass before the
 * check runs.
 */
#include "data/definitions/colours.h"
#include "data/tables/ability_data.h"
#include "data/tables/enemy_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "data/tables/skin_data.h"
#include "engine/drawing/picture.h"
#include "engine/headless_scene.h"
#include "engine/templates.h"
#include "engine/text/characters.h"
#include "equipment/progression/mecha_enhancements.h"
#include "foundation/values/global_values.h"
#include "game/testing/game_content.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <set>

using namespace ZoDirovu;
using namespace ZoDirovu::Data;

// What every row of the game's tables has to keep to. The catalogue itself refuses unknown fields,
// repeated members and references that lead nowhere; two rows of one id fail their table.
struct GameData : testing::Test {
    engine::HeadlessScene scene;
    // As the first scene has them.
    engine::SceneObject& tables = Made("GameData/Tables");
    engine::SceneObject& colours = Made("GameData/Colours");
    // Members are initialized in the order of their declaration, so the templates above exist
    // before these singletons are asked for. Keep scene, tables and colours first.
    const EquipmentData& equipment = EquipmentData::Instance();
    const AbilityData& abilities = AbilityData::Instance();
    const EnemyData& enemies = EnemyData::Instance();
    const LevelEnhancementData& enhancements = LevelEnhancementData::Instance();
    const MechaData& mechas = MechaData::Instance();
    const SkinData& skins = SkinData::Instance();

    static void SetUpTestSuite() {
        engine::HeadlessScene scene;
        LoadGameContent();
    }
    GameData() {
        DataBase::Initialize();
        // Failures are read after ten frames, not straight after Initialize. ADD_FAILURE lets the
        // test go on, and unlike an ASSERT it may stand in a constructor.
        scene.Frames(10);
        for (const auto& failure : DataBase::Failures())
            ADD_FAILURE() << failure.taskId << ": " << failure.message;
    }

    static engine::SceneObject& Made(const char* key) {
        return engine::Instantiate(engine::Catalogue::Get().LoadTemplate(key));
    }

    // Leaves the last locale selected when it returns. A failure inside check is reported together
    // with its locale.
    void InEachLanguage(const std::function<void(const std::string& locale)>& check) {
        for (const std::string& locale : engine::Localization::Locales()) {
            SCOPED_TRACE(locale);
            scene.world.Get<engine::Localization>().Select(locale);
            scene.Frames(5);
            check(locale);
        }
    }
};

template <class Fixed, class Words>
static void ExpectWordsForEachRow(const Records<Fixed>& rows, const Records<Words>& words) {
    // Compares both ways: rows 1 and 2 with words for 1, 2 and 3 fail as surely as rows without
    // words.
    EXPECT_THAT(words.Keys(), testing::UnorderedElementsAreArray(rows.Keys()));
}

TEST_F(GameData, HasWordsForEachRowInEachLanguage) {
    // Not the component's own rows: it drops what has no words.
    const auto allEquipment = engine::Catalogue::Get()
                                  .Load<DataTableBase>(ResourceKey::EquipmentGroup::FixedData)
                                  .ToDictionary<EquipmentFixedDataRecord>();
    InEachLanguage([&](const std::string& locale) {
        ExpectWordsForEachRow(allEquipment, equipment.Localized());
        ExpectWordsForEachRow(abilities.Fixed(), abilities.Localized());
        ExpectWordsForEachRow(enhancements.Fixed(), enhancements.Localized());
        ExpectWordsForEachRow(mechas.Fixed(), mechas.Localized());
        for (const auto& [id, words] : equipment.Localized())
            EXPECT_FALSE(words->name.empty() || words->story.empty()) << id;
        for (const auto& [id, words] : mechas.Localized())
            EXPECT_FALSE(words->name.empty() || words->desc.empty()) << id;
        for (const auto& [id, words] : enhancements.Localized())
            EXPECT_FALSE(words->desc.empty()) << id;
        for (const auto& [id, words] : abilities.Localized()) {
            EXPECT_FALSE(words->name.empty() || words->description.empty()) << id;
            EXPECT_LE(words->entries.size(), 2u) << id << ": an offer has room to explain two";
            // The sentence that is made of it is Chinese.
            EXPECT_TRUE(words->cd.empty() || locale == "zh-Hans") << id;
        }
    });
}

TEST_F(GameData, GivesNoTwoThingsTheSameName) {
    InEachLanguage([&](const std::string&) {
        // One set for all three tables, so an ability may not share a name with a mecha either. It
        // starts empty in each language, where the same name may return.
        std::set<std::string> names;
        const auto expectNew = [&](const auto& rows) {
            for (const auto& [id, words] : rows)
                EXPECT_TRUE(names.insert(words->name).second) << id << ": " << words->name;
        };
        expectNew(equipment.Localized());
        expectNew(abilities.Localized());
        expectNew(mechas.Localized());
    });
}

TEST_F(GameData, SpeaksEnglishToTheEnglish) {
    const auto isChinese = [](const std::string& text) {
        // U+3000 is where CJK punctuation begins, with kana and Chinese characters after it. A
        // full stop of U+3002 therefore counts as Chinese, while a long dash, U+2014, passes.
        return std::ranges::any_of(engine::ToCharacters(text),
                                   [](char32_t character) { return character >= 0x3000; });
    };
    for (const auto* asset : engine::Catalogue::Get().WithLabels<engine::Asset>({})) {
        if (const auto* table = dynamic_cast<const DataTableBase*>(asset);
            table && table->Key().ends_with("/en")) {
            const auto rows = table->ToDictionary<DataRecord>();
            for (const auto& [id, row] : rows) EXPECT_FALSE(isChinese(row->ToString())) << id;
        }
    }
    // The path is relative, so the tests have to run from the directory that holds content.
    for (const auto& file : std::filesystem::directory_iterator("content/Texts")) {
        const auto texts = engine::ParseJson(engine::ReadFile(file.path()), file.path());
        for (const auto& [key, row] : texts.items()) {
            // Ends the test on a row of another length, since row[2], the English text, is read
            // below without a check of its own.
            ASSERT_EQ(row.size(), 3u) << key;
            for (const auto& text : row) EXPECT_FALSE(text.get<std::string>().empty()) << key;
            EXPECT_FALSE(isChinese(row[2])) << key;
        }
    }
}

TEST_F(GameData, HasTheEquipmentThatThePlayerStartsWith) {
    for (const uint32_t weapon : {EquipmentData::OriginWeapon01, EquipmentData::OriginWeapon02})
        EXPECT_TRUE(EquipmentData::GetWeaponDetailInfo(weapon)->isInitial) << weapon;
    for (const auto& [id, piece] : equipment.Fixed()) {
        EXPECT_NO_THROW(ColorDef::GetColorByQuality(piece->quality)) << id;
        EXPECT_GT(piece->mass, 0) << id;
        // Null for whatever is no weapon, so only weapons need damage, speed and heat.
        if (const auto* weapon = EquipmentData::GetWeaponDetailInfo(id))
            EXPECT_TRUE(weapon->maxDmg > 0 && weapon->atkSpd > 0 && weapon->heatIncr > 0) << id;
    }
    for (const auto& [id, mecha] : mechas.Fixed()) {
        // What belongs to a mecha must never be found, bought or taken apart.
        EXPECT_TRUE(EquipmentData::GetArmorDetailInfo(mecha->relativeArmorId)->isInitial) << id;
        EXPECT_TRUE(EquipmentData::GetEngineDetailInfo(mecha->relativeEngineId)->isInitial) << id;
        EXPECT_EQ(enhancements.GetUsage(mecha->levelEnhancementId), LevelEnhancementUsage::Mecha);
        // Holds in both directions: a price on a mecha that is unlocked some other way fails, and
        // so does one unlocked by money that costs nothing.
        EXPECT_EQ(mecha->howToUnlock == MechaUnlockCriterial::InGameMoney, mecha->moneyCost > 0)
            << id;
    }
    EXPECT_EQ(mechas.Fixed().begin()->Key, MechaData::kOriginMechaId) << "the shop opens with it";
}

TEST_F(GameData, HasSkinsThatAreNeitherFoundNorSold) {
    const auto& database = engine::Catalogue::Get().Load<SkinDatabase>("SkinGroup/Database");
    for (const auto& [gear, skinsOfIt] : database.Datas)
        for (const auto& [skin, condition] : skinsOfIt) {
            // Integer division drops the last digit: a skin 1203 gives 120 and then 1200, the id
            // of its gear. Skins thus share all digits but the last with what they belong to.
            EXPECT_EQ(skin / 10 * 10, gear);
            EXPECT_EQ(EquipmentData::GetEquipmentType(skin), EquipmentData::GetEquipmentType(gear));
            EXPECT_TRUE(equipment.Fixed().At(skin)->needUnlock) << skin;
        }
}

TEST_F(GameData, HasEnemiesForEveryJobInEveryRegion) {
    std::set<std::pair<DungeonLevel, EnemyJob>> filled;
    for (const auto& [id, enemy] : enemies.Fixed()) {
        EXPECT_GE(enemy->strength, 1) << id;
        EXPECT_LE(enemy->strength, 3) << id;
        EXPECT_GT(enemy->maxStructV, 0) << id;
        EXPECT_GE(enemy->startAtkRange, enemy->stopDistance) << id << " would never attack";
        // Strength 3 must list no jobs and so adds nothing to filled; the pairs below have to be
        // covered by strengths 1 and 2.
        EXPECT_TRUE(enemy->strength < 3 || enemy->jobs.empty()) << id << " would come in a wave";
        for (EnemyJob job : enemy->jobs) filled.insert({enemy->level, job});
    }
    // Negative levels and jobs of 0 or less are left out. Each other pair needs an enemy, and one
    // enemy with several jobs fills several pairs.
    for (const auto& level : engine::NamesOf<DungeonLevel>().entries)
        for (const auto& job : engine::NamesOf<EnemyJob>().entries)
            if (level.value >= 0 && job.value > 0)
                EXPECT_TRUE(filled.contains({DungeonLevel(level.value), EnemyJob(job.value)}))
                    << job.name << " in " << level.name;
    // Asked for by number: the stand-in of empty waves, and the targets of missions.
    for (const uint32_t id : {1102, 3101, 3401}) EXPECT_TRUE(enemies.Fixed().ContainsKey(id)) << id;
    EXPECT_EQ(enhancements.GetUsage(3001), LevelEnhancementUsage::Mission);
}

TEST_F(GameData, HasAbilitiesThatCanBeBoughtOrFound) {
    std::map<AbilityCategory, int> bought;
    for (const auto& [id, ability] : abilities.Fixed()) {
        const bool isBought = ability->obtainWay == AbilityObtainWay::Nature;
        // Either both or neither: a price above 0 on an ability that is not bought would fail too.
        EXPECT_EQ(isBought, ability->price > 0) << id;
        if (isBought) bought[ability->category]++;
    }
    // The terminal shows three categories; five of one make a specialist.
    using enum AbilityCategory;
    // A category enters the map with its first bought ability. Exactly these three entries are
    // demanded, in the order of the enum's values, and a bought ability of a fourth category
    // fails.
    EXPECT_THAT(bought, testing::ElementsAre(testing::Pair(Cool, testing::Ge(5)),
                                             testing::Pair(Heat, testing::Ge(5)),
                                             testing::Pair(Electric, testing::Ge(5))));
}

TEST_F(GameData, HasATemplateForEveryEnhancementAndFillsInTheValuesOfMechas) {
    for (const auto& [id, row] : enhancements.Fixed()) {
        ASSERT_TRUE(row->prefab) << id;
        EXPECT_EQ(row->prefab->Find<LevelEnhancement>()->Id(), id);
    }
    InEachLanguage([&](const std::string&) {
        for (const auto& [id, mecha] : mechas.Fixed()) {
            const auto& prefab = *enhancements.Fixed().At(mecha->levelEnhancementId)->prefab;
            const auto& enhancement = *prefab.Find<MechaLevelEnhancement>();
            // Prefabs with a StandardLevelEnhancement are exempt from the rules below, among them
            // the one that ties the enhancement to this very mecha.
            if (prefab.Find<StandardLevelEnhancement>()) continue;
            EXPECT_EQ(enhancement.MechaId(), id);
            // A brace left in the text is a placeholder that got no value.
            for (const int level : {0, 9, 14})
                EXPECT_EQ(enhancement.GetDesc(level).find('{'), std::string::npos) << id;
            // Equal texts at 0 and 14 would mean that the level does not reach the description.
            EXPECT_NE(enhancement.GetDesc(0), enhancement.GetDesc(14)) << id;
        }
    });
}

TEST_F(GameData, HasTheGlobalValuesThatCodeAsksFor) {
    auto& catalogue = engine::Catalogue::Get();
    EXPECT_EQ(catalogue.WithLabels<engine::Asset>({ResourceKey::GlobalValueGroup}).size(), 4u);
    auto& bools = catalogue.Load<Kelvane::GlobalBool>("GlobalValueGroup/Bool");
    auto& floats = catalogue.Load<Kelvane::GlobalFloat>("GlobalValueGroup/Float");
    // The names of the enumerators are the keys. Names that only the tables know are not noticed.
    for (const auto& name : engine::NamesOf<GlobalBoolName>().entries)
        EXPECT_TRUE(bools.ContainsName(std::string(name.name))) << name.name;
    for (const auto& name : engine::NamesOf<GlobalFloatName>().entries)
        EXPECT_TRUE(floats.ContainsName(std::string(name.name))) << name.name;
}

TEST_F(GameData, HasAPictureForWhateverIsShown) {
    for (uint32_t id : equipment.Fixed().Keys())
        EXPECT_NE(IconManager::GetEquipIcon(id), IconManager::GenIcon()) << id;
    EXPECT_TRUE(IconManager::GenIcon());
    for (const auto& [id, ability] : abilities.Fixed())
        EXPECT_TRUE(ability->icon && ability->grayIcon) << id;
    for (const auto& [id, mecha] : mechas.Fixed())
        EXPECT_TRUE(mecha->itemIcon && mecha->itemGrayIcon && mecha->tachie && mecha->avatarIcon)
            << id;
    // Enhancements of NPCs must have an icon and all others must have none.
    for (const auto& [id, enhancement] : enhancements.Fixed())
        EXPECT_EQ(bool(enhancement->icon), enhancement->usage == LevelEnhancementUsage::NPC) << id;
}
