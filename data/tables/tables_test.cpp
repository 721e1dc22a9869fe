/*
 * Tests the data tables against a small content folder that the tests write themselves. The suite
 * registers the classes and loads that folder once; then each test of the Tables fixture gets its
 * own headless scene and fake surroundings, and runs the scene until the data has loaded. The
 * expected values come from the records in WriteTables, so a change there has to be matched in the
 * tests. Levels, colours and index loops are tested without the fixture.
 */
#include "data/definitions/colours.h"
#include "data/holders/template_holders.h"
#include "data/register.h"
#include "data/tables/ability_data.h"
#include "data/tables/buff_prefab_base.h"
#include "data/tables/enemy_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "data/tables/skin_data.h"
#include "engine/drawing/picture.h"
#include "engine/headless_scene.h"
#include "engine/register.h"
#include "engine/testing/own_content.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace ZoDirovu::Data;
using namespace ZoDirovu;
using engine::DataFolder;
using engine::WriteFile;
using testing::ElementsAre;

namespace {

// A part of an armor's template, and a buff.
class ArmorPart : public engine::Component, public IBodyEquipmentTemplate {
public:
    // Armor 2000210 carries this part through its template Hull, and GetSkillType is expected to
    // find an active skill there.
    bool HasMainSkill() const override { return true; }
};
// Stands in for a real burning buff and keeps the duration and the number of layers it was last
// given, so that a test can read them back. The other two settings are ignored.
class Flame : public engine::Component, public IDurationBuffTemplate {
public:
    float seconds = 0;
    int layers = 0;
    void SetValuePerHop(float) override {}
    void SetBreakTime(float) override {}
    void SetDurationTime(float value) override { seconds = value; }
    void SetSuperpositionMaxTimes(int value) override { layers = value; }
};
class Courage : public engine::Component, public ILevelEnhancement {
public:
    // Counts across all instances, because each application of the enhancement brings its own
    // component. It is static and so outlives a single test: what a test applies, it has to take
    // away again.
    static inline int applied = 0;
    void Apply() override { applied++; }
    void Unapply() override { applied--; }
};

// Writes one small file for each kind of table. The records differ just enough for the tests to
// tell the cases apart, and many of the gaps in them are needed.
void WriteTables() {
    const auto write = [](const char* name, const char* text) {
        WriteFile(DataFolder() / "content" / name, text);
    };
    // Other records refer to these templates by file and name, as "@Parts/Hull" and
    // "@Parts/Courage".
    write("Parts.templates.json", R"({"Hull": {"components": {"ArmorPart": {}}},
        "Courage": {"components": {"Courage": {}}}})");
    // Five records, of which three are expected to be shown. 4000210 has no row of words below,
    // and 1000010 has one without texts; both are missing from the expected keys.
    write("EquipmentGroup/FixedData.equipment.json", R"({"records": [
        {"is": "WeaponFixedDataRecord", "id": 1000210, "quality": "General", "isInitial": true},
        {"is": "WeaponFixedDataRecord", "id": 1000010, "quality": "General"},
        {"is": "ArmorFixedDataRecord", "id": 2000210, "quality": "Titan", "mass": 900,
         "prefab": "@Parts/Hull"},
        {"is": "EngineFixedDataRecord", "id": 3000210, "quality": "Superior"},
        {"is": "CoreFixedDataRecord", "id": 4000210, "quality": "General"}]})");
    // Each list holds one text for each locale, since LoadWords refuses any other number. The
    // armor takes its ability from the shared texts, and the engine's is a single space, which has
    // to count as having no skill.
    write("EquipmentGroup/Words.equipmentWords.json",
          R"({"shared": {"Shield": ["护盾", "盾", "Shield"]},
        "records": [
        {"id": 1000210, "name": ["步枪", "ライフル", "Rifle"], "abilityDesc": ["穿透", "貫通", "Pierces"]},
        {"id": 1000010}, {"id": 2000210, "name": ["装甲", "装甲", "Hull"], "abilityDesc": "$Shield"},
        {"id": 3000210, "abilityDesc": " "}]})");
    // The ids are out of order on purpose, so that sorting them would show. Ability 10 is banned
    // and has to appear in no group; 20 names no way to obtain it and is expected under Nature.
    write("AbilityGroup/FixedData.abilities.json", R"({"records": [
        {"id": 30, "obtainWay": "Acquire"}, {"id": 10, "isBanned": true}, {"id": 20},
        {"id": 5, "obtainWay": "Acquire"}]})");
    // One cooldown is a number and the other is blank, for a description with the cooldown
    // sentence and one without it.
    write("AbilityGroup/Words.abilityWords.json", R"({"records": [
        {"id": 30, "description": "散热。", "cd": "5"}, {"id": 20, "description": "稳", "cd": " "}]})");
    write("EnemyGroup/FixedData.enemies.json", R"({"records": [{"id": 1102, "jobs": ["Tank"]}]})");
    // There is a remain for one of the two kinds of enemies only; the other kind has to give null.
    write("EnemyGroup/MacDeadGroundRemain/Oil.template.json", "{}");
    write("LevelEnhancementGroup/FixedData.enhancements.json", R"({"records": [
        {"id": 7, "usage": "Mission", "prefab": "@Parts/Courage"}]})");
    write("LevelEnhancementGroup/Words.enhancementWords.json", R"({"records": [{"id": 7}]})");
    // One mecha for each case: 1000 has no price and is the one fallen back to, 1003 costs 300
    // emblems and brings enhancement 3, and 1005 can't be bought.
    write("MechaGroup/FixedData.mechas.json", R"({"records": [
        {"id": 1000, "relativeArmorId": 2000210, "relativeEngineId": 3000210},
        {"id": 1003, "howToUnlock": "InGameMoney", "moneyCost": 300, "levelEnhancementId": 3},
        {"id": 1005, "howToUnlock": "Achivement"}]})");
    write("MechaGroup/Words.mechaWords.json", R"({"records": [{"id": 1000}]})");
    write("SkinGroup/Database.skins.json", R"({"Datas": {"2000210":
        {"2000211": {"UnlockCondition": "HE", "CondParam": "60"}}}})");
    // The only icon there is. Weapon 1000210 and skin 2000211 have none, so they have to fall back
    // to the general one.
    write("IconGroup/ArmorGroup/2000210.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>)");
    // Lists the tables of each kind by the keys that LoadWords makes, the file's key and the
    // locale. Equipment has all three, because a test switches its language.
    write("Texts/QzAssetTable.texts.json", R"({
        "Equipment": ["EquipmentGroup/Words/zh-Hans", "EquipmentGroup/Words/ja",
                      "EquipmentGroup/Words/en"],
        "Ability": ["AbilityGroup/Words/zh-Hans"],
        "LevelEnhancement": ["LevelEnhancementGroup/Words/zh-Hans"],
        "Mecha": ["MechaGroup/Words/zh-Hans"]})");
    write("Texts/EquipmentVocabularyTable.texts.json", R"({"普通": ["普通", "並", "Common"],
        "泰坦": ["泰坦", "タイタン", "Titan"], "躯体": ["躯体", "ボディ", "Body"],
        "主动技能": ["主动技能", "能動", "Active"]})");
}

// Plays both the game around the mechas and the player's mecha, and records what is asked of it. A
// test changes the emblems and the presence of the player directly.
class Surroundings : public MechaSurroundings, public IMechaOwner {
public:
    int emblems = 0;
    bool hasPlayer = false;
    std::set<uint32_t> enhancements;
    int bodies = 0;

    IMechaOwner* Player() const override {
        // Player() is const but hands out an owner that can be changed. The cast is allowed
        // because the fixture creates the object as non-const.
        return hasPlayer ? const_cast<Surroundings*>(this) : nullptr;
    }
    // Exactly the price is enough: 300 emblems pay for 300, and 299 don't.
    bool HasEnoughEmblems(int cost) const override { return emblems >= cost; }
    void AddEmblems(int count) override { emblems += count; }
    void ApplyEnhancement(uint32_t id) override { enhancements.insert(id); }
    void UnapplyEnhancement(uint32_t id) override { enhancements.erase(id); }
    void ReplaceArmorAndEngine() override { bodies++; }
    void RecoverToBestState(bool) override {}
};

} // namespace

struct Tables : testing::Test {
    engine::HeadlessScene scene;
    // The constructor hands ownership to MechaData; this pointer only lets the tests look at the
    // object, and must not be deleted here.
    Surroundings* around = new Surroundings;
    // Shared by the whole suite, so the folder is written and loaded once and dropped after the
    // last test.
    static inline std::optional<engine::OwnContent> s_content;

    static void TearDownTestSuite() { s_content.reset(); }
    static void SetUpTestSuite() {
        s_content.emplace();
        engine::HeadlessScene scene;
        engine::RegisterEngine();
        RegisterData();
        // The classes are registered before the folder is added, because the templates in it name
        // ArmorPart and Courage as components.
        engine::RegisterClasses<ArmorPart, Flame, Courage>();
        WriteTables();
        // The result counts what could not be loaded. A broken record therefore stops the suite
        // here instead of failing in some later test.
        ASSERT_EQ(engine::Catalogue::Get().AddFolder(DataFolder() / "content"), 0);
    }

    Tables() {
        MechaData::Instance().SetSurroundings(std::unique_ptr<MechaSurroundings>(around));
        // Asking for each instance creates it, which has to happen before DataBase::Initialize;
        // the line above has done so for MechaData. The plus turns each lambda into a function
        // pointer, since a list needs elements of one type.
        for (const auto make :
             {+[] { EquipmentData::Instance(); }, +[] { AbilityData::Instance(); },
              +[] { EnemyData::Instance(); }, +[] { SkinData::Instance(); },
              +[] { LevelEnhancementData::Instance(); }, +[] { IconManager::Instance(); }})
            make();
        DataBase::Initialize();
        // Loading runs in tasks that go on from frame to frame. Ten frames are enough for this
        // content, and the progress of 1 confirms it. EXPECT is used since ASSERT can't return
        // from a constructor.
        scene.Frames(10);
        EXPECT_EQ(DataBase::TotalProgress(), 1);
    }
};

TEST_F(Tables, KnowAllEquipmentThatCanBeShown) {
    const auto& equipment = EquipmentData::Instance();
    EXPECT_THAT(equipment.Fixed().Keys(), ElementsAre(1000210u, 2000210u, 3000210u));
    EXPECT_FALSE(EquipmentData::ContainsKey(EquipmentData::TutorialWeapon01));
    EXPECT_THAT(EquipmentData::InitialEquipmentIds(), ElementsAre(1000210u));
    EXPECT_EQ(EquipmentData::GetArmorDetailInfo(2000210)->mass, 900);
    // An id of another kind gives null, while an id that isn't known at all throws.
    EXPECT_EQ(EquipmentData::GetArmorDetailInfo(1000210), nullptr);
    EXPECT_THROW(EquipmentData::GetArmorDetailInfo(4000210), std::out_of_range);
    EXPECT_TRUE(EquipmentData::IsStyleArmor(2000210));

    // The weapon has only an ability text, the armor has a part with a main skill, and the
    // engine's text is blank.
    EXPECT_EQ(EquipmentData::GetSkillType(1000210), SkillType::PassiveSkill);
    EXPECT_EQ(EquipmentData::GetSkillType(2000210), SkillType::ActiveSKill);
    EXPECT_EQ(EquipmentData::GetSkillType(3000210), SkillType::NoSkill);
}

TEST_F(Tables, SpeakTheSelectedLanguage) {
    const auto& words = EquipmentData::Instance().Vocabulary();
    EXPECT_EQ(EquipmentData::GetName(1000210), "步枪");
    scene.world.Get<engine::Localization>().Select("en");
    // The tables of the other language are loaded by tasks as well, so a few frames have to pass
    // before the names change.
    scene.Frames(5);
    EXPECT_EQ(EquipmentData::GetName(1000210), "Rifle");
    EXPECT_EQ(words.GetQualityDesc(0), "Common");
    EXPECT_EQ(words.GetQualityDesc(4), "Titan");
    EXPECT_EQ(words.GetEquipmentTypeString(2000210), "Body");
    EXPECT_THROW(words.GetQualityDesc(EquipmentQuality::Null), std::invalid_argument);
}

TEST_F(Tables, GroupAbilitiesInTheOrderOfTheTable) {
    const auto& abilities = AbilityData::Instance();
    // 30 stands before 5, as in the file.
    EXPECT_THAT(abilities.ObtainWayLookup()[AbilityObtainWay::Acquire], ElementsAre(30u, 5u));
    EXPECT_THAT(abilities.ObtainWayLookup()[AbilityObtainWay::Nature], ElementsAre(20u));
    EXPECT_TRUE(abilities.ObtainWayLookup()[AbilityObtainWay::Null].empty());
    EXPECT_EQ(abilities.Localized().At(30)->GetDescriptionWithCd(), "散热。冷却时间：5秒。");
    EXPECT_EQ(abilities.Localized().At(20)->GetDescriptionWithCd(), "稳");
}

TEST_F(Tables, FindIconsByIdAndSkin) {
    const auto* icon = IconManager::GetEquipIcon(2000210);
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->Key(), "IconGroup/ArmorGroup/2000210");
    EXPECT_EQ(IconManager::GetEquipIcon(1000210), IconManager::GenIcon());
    // Wearing the skin makes the icon be looked up for 2000211 instead of 2000210.
    SkinData::UnlockSkin(2000210, 2000211, true);
    EXPECT_EQ(IconManager::GetEquipIcon(2000210), IconManager::GenIcon()); // nobody has drawn it
    EXPECT_EQ(SkinData::GetUnlockCondition(2000210, 2000211), "是否消耗 60 红币解锁？");
    EXPECT_THROW(IconManager::IconIns().GetCurrencyIcon(CurrencyType::DIAMOND),
                 std::invalid_argument);
}

TEST_F(Tables, BringEnhancementsIntoTheSceneAndTakeThemAway) {
    const auto& enhancements = LevelEnhancementData::Instance();
    // Applying the same enhancement twice has to give two separate components, not one that is
    // shared.
    auto first = enhancements.Apply(7);
    auto second = enhancements.Apply(7);
    EXPECT_EQ(Courage::applied, 2);
    // await_resume fetches the result directly, without waiting. That works only because both
    // tasks are already finished, as the count of 2 shows.
    enhancements.Unapply(*first.await_resume());
    scene.Frames(1);
    EXPECT_EQ(Courage::applied, 1);
    // The one still in the scene has to be the second, so Unapply took away the instance it was
    // given and not just any of that kind.
    EXPECT_EQ(scene.world.FindFirst<Courage>(), second.await_resume());
    enhancements.Unapply(*second.await_resume());
}

TEST_F(Tables, LeaveRemainsOnTheGround) {
    EXPECT_EQ(EnemyData::Instance().MacDeadGroundRemain()->Name(), "Oil");
    EXPECT_EQ(EnemyData::Instance().BioDeadGroundRemain(), nullptr);
}

TEST_F(Tables, TuneTheFlamesOfThePlayer) {
    auto& flame = engine::SceneObject::CreateTemplate("Flame").Add<Flame>();
    auto& buffs = scene.Add<BuffPrefabBase>();
    buffs.PlayerDotPrefab = &flame.Object();
    // The duration reaches the template without a call from the test, once the scene has run. The
    // 4 seconds here and the 3 layers below are the values BuffPrefabBase sets by itself.
    scene.Frames(3);
    EXPECT_EQ(flame.seconds, 4);
    buffs.UpdatePlayerDotPrefabProperty(5);
    EXPECT_EQ(flame.layers, 5);
    buffs.RecoverPlayerDotPrefabProperty_MaxLayers();
    EXPECT_EQ(flame.layers, 3);
    EXPECT_EQ(buffs.PlayerHotDotCurMaxSupNum(), 3);
}

TEST_F(Tables, RefuseWordsThatAreMadeOfThemselves) {
    WriteFile(
        DataFolder() / "odd/Words.mechaWords.json",
        "{\"shared\": {\"Soup\": [\"$Soup\"]},\n\"records\": [{\"id\": 1, \"name\": \"$Soup\"}]}");
    EXPECT_EQ(engine::Catalogue::Get().AddFolder(DataFolder() / "odd"), 1);
    EXPECT_TRUE(engine::Log::Recent().back().text.ends_with(":2: nothing shared is called Soup"));
    engine::Log::Clear();
}

// ---- Mechas

TEST(MechaLevel, GrowsByHundredsUpToTheLast) {
    const auto at = [](float total) {
        MechaLevelInfo info;
        info.SetTotalExp(total);
        return info;
    };
    using Gain = MechaLevelInfo::Gain;
    // A level takes 100. A total of 350 is level 3 with 50 over; 80 more make 130, which is one
    // level and 30 left.
    EXPECT_EQ(at(350).AddExpWhatIf(80), (Gain{1, 30}));
    // A loss counts as no gain at all, and below, the fraction of 130.75 is dropped.
    EXPECT_EQ(at(350).AddExpWhatIf(-5), (Gain{0, 50}));
    EXPECT_EQ(at(350).AddExpWhatIf(80.75f), (Gain{1, 30}));
    EXPECT_EQ(at(1350).AddExpWhatIf(300), (Gain{1, 50}));
    EXPECT_EQ(at(500).AddExpWhatIf(1500), (Gain{9, 1400}));
    EXPECT_EQ(at(1450).CurrentLevel(), 14);
    // A total survives being split into level and rest, even 2800, which lies beyond the last
    // level.
    for (const float total : {250, 1435, 2800}) EXPECT_EQ(at(total).TotalExp(), total);
    // At the last level the rest stops at 100: 50 and 70 would make 120.
    EXPECT_EQ(at(1450).AddExpWhatIf(70), (Gain{0, 100}));
}

TEST_F(Tables, SellMechasForEmblems) {
    auto& mechas = MechaData::Instance();
    // One emblem short: the purchase must not happen, so the mecha can't be installed either.
    around->emblems = 299;
    mechas.Unlock(1003);
    EXPECT_FALSE(mechas.Install(*around, 1003, false));
    around->emblems = 300;
    mechas.Unlock(1003);
    // Unlocking again must not charge again, or the emblems would fall to -300.
    mechas.Unlock(1003);
    EXPECT_EQ(around->emblems, 0);
    EXPECT_FALSE(mechas.IfCanUnlock(1005));

    EXPECT_TRUE(mechas.Install(*around, 1003, false));
    EXPECT_EQ(mechas.CurrentMechaId, 1003u);
    EXPECT_THAT(around->enhancements, ElementsAre(3u));
    EXPECT_TRUE(mechas.Install(*around, 1000, false));
    // Mecha 1000 names no enhancement and so has 0. The set holding nothing else shows that 3 was
    // taken away in the change.
    EXPECT_THAT(around->enhancements, ElementsAre(0u));
}

TEST_F(Tables, LendMechasThreeTimes) {
    auto& mechas = MechaData::Instance();
    // As a trial it can be installed without being unlocked.
    EXPECT_TRUE(mechas.Install(*around, 1005, true));
    // More runs than there are trials: the count has to stop at 0 and not go below it.
    for (int run = 0; run < 5; run++) mechas.ChangeEnterDungeonFlag(true);
    EXPECT_EQ(mechas.LevelInfo().At(1005).RemainingFreeTrialCount(), 0);
    EXPECT_FALSE(mechas.Install(*around, 1003, false));
    EXPECT_FALSE(mechas.IsFreeTrying());
}

TEST_F(Tables, RememberTheMechaOfThePlayer) {
    // Builds a save from JSON by the names of its fields; those left out keep their defaults.
    const auto saved = [](const char* json) {
        MechaData::SaveData save;
        engine::ReadRecord(save, engine::Json::parse(json));
        return Kelvane::PersistentData(save);
    };
    auto& mechas = MechaData::Instance();
    // Mecha 1999 isn't in the table and stands for one that was removed. The 250 of 1003 make
    // level 2 with 50 over.
    const auto progress = saved(R"({"idToExp": {"1003": 250, "1999": 80},
        "currentUnlockedIds": [1000, 1003, 1999], "currentMechaId": 1003})");

    // The game starts: the player comes first, then the save is given out.
    around->hasPlayer = true;
    mechas.Restore(progress);
    // Restoring the same save again must change nothing, and above all not list the unlocked
    // mechas twice.
    mechas.Restore(progress);
    EXPECT_EQ(mechas.CurrentMechaId, 1003u);
    EXPECT_EQ(mechas.GetLevel(1003), 2);
    EXPECT_EQ(mechas.GetExp(1003), 50);
    EXPECT_THAT(mechas.UnlockedIds(), ElementsAre(1000u, 1003u));
    // The unknown mecha is hidden from UnlockedIds but stays in the save with its experience, so
    // saving again doesn't lose it.
    const auto savedAgain = mechas.Persist().Unbox<MechaData::SaveData>();
    EXPECT_EQ(savedAgain.idToExp.At(1999), 80);
    EXPECT_THAT(savedAgain.currentUnlockedIds, ElementsAre(1000u, 1003u, 1999u));

    // The other way round it waits for the player, once.
    mechas.Uninstall(*around);
    around->hasPlayer = false;
    mechas.Restore(progress);
    EXPECT_EQ(mechas.CurrentMechaId, 1000u);
    // While the choice waits for a player, Persist already gives it out; saving in between would
    // otherwise overwrite it with 1000.
    EXPECT_EQ(mechas.Persist().Unbox<MechaData::SaveData>().currentMechaId, 1003u);
    around->OnCreatedNewPlayer.Raise(*around);
    EXPECT_EQ(mechas.CurrentMechaId, 1003u);
    mechas.Uninstall(*around);
    // The waiting choice was used up by the first player, so a second one doesn't bring 1003 back.
    around->OnCreatedNewPlayer.Raise(*around);
    EXPECT_EQ(mechas.CurrentMechaId, 1000u);

    // One that was only tried, or that is gone from the game, isn't installed.
    mechas.Restore(saved(R"({"currentMechaId": 1003, "isCurrentFreeTry": true})"));
    mechas.Restore(saved(R"({"currentMechaId": 1999})"));
    around->OnCreatedNewPlayer.Raise(*around);
    EXPECT_EQ(mechas.CurrentMechaId, 1000u);
}

TEST(Colours, WriteThemselvesIntoTexts) {
    engine::HeadlessScene scene;
    auto& colors = scene.Add<ColorDef>();
    // Green is 0 here, so the text is right only if each channel is written with two digits.
    colors.ChipColor = engine::Rgb(0xFF0080);
    EXPECT_EQ(ColorDef::GetColoredString("abc", ColorDef::FixedScanColor::ChipColor),
              "<color=#FF0080>abc</color>");
    EXPECT_THROW(ColorDef::GetColorByQuality(EquipmentQuality::Null), std::invalid_argument);
}

TEST(IndexLoop, GoesRound) {
    // The first number is the length and the second the index, which moves on by one. The last
    // index of 3 goes back to 0, and a length of 0 gives 0 instead of a division by zero.
    EXPECT_EQ(IndexLoop::Loop(3, 1), 2);
    EXPECT_EQ(IndexLoop::Loop(3, 2), 0);
    EXPECT_EQ(IndexLoop::Loop(0, 5), 0);
}
