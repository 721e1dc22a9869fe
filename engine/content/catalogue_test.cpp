/*
 * Checks the way from content files to finished assets: apart from the test on records, the tests
 * write small files into a Folder, have them read, and look at the assets or the errors. There is
 * one Catalogue for the whole process and its assets outlive the test, so the tests use different
 * keys; a key used again would be an error. Folder registers the kinds before anything is read,
 * because reading looks them up. Tests that cause errors in Read clear the log behind them.
 */
#include "engine/content/catalogue.h"

#include "engine/base/log.h"
#include "engine/content/layers.h"
#include "engine/headless_scene.h"
#include "engine/templates.h"

#include <fstream>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace {

// The order counts: records hold the number, so Large is written as 1.
enum class Size { Small, Large };

struct Recipe : Asset {
    static void Describe(Fields<Recipe>& fields) {
        // Asset has to stand first, since the catalogue casts what it constructs straight to
        // Asset.
        fields.Base<Asset>();
        fields.Add<&Recipe::amount, &Recipe::size, &Recipe::after, &Recipe::byLevel,
                   &Recipe::bySize>();
    }
    void OnLoaded() override { ready = true; }
    int8_t amount = 1;
    Size size = Size::Small;
    Ref<Recipe> after;
    std::map<int, std::vector<float>> byLevel;
    std::map<Size, int> bySize;
    // Not among the described fields, so no file can set it; true shows that OnLoaded ran.
    bool ready = false;
};

struct Cook : Component {
    static void Describe(Fields<Cook>& fields) {
        fields.Add<&Cook::recipe, &Cook::helper, &Cook::spoon, &Cook::next, &Cook::speed>();
    }
    Ref<Recipe> recipe;
    // Takes a path such as Hand or /, and means the Cook on the object there.
    Ref<Cook> helper;
    Ref<SceneObject> spoon;
    Ref<Cook> next;
    float speed = 1;
};

struct HeadCook : Cook {};

// A content folder of its own that is gone after the test.
class Folder {
public:
    Folder() {
        std::filesystem::create_directories(m_path);
        Catalogue::Get().AddKind<Recipe>("recipe");
        Catalogue::Get().AddKind<Layers>("layers");
        RegisterClasses<Cook>();
    }
    // The files go but the assets stay. A template that waits for its writer should be asked for
    // before this, as the line of an error is looked up in the file.
    ~Folder() { std::filesystem::remove_all(m_path); }

    void Write(const std::string& name, const char* text) {
        std::filesystem::create_directories((m_path / name).parent_path());
        std::ofstream(m_path / name) << text;
    }
    int Read() { return Catalogue::Get().AddFolder(m_path); }

private:
    // The process id keeps test programs that run side by side apart. Within one process the
    // folders share this path, so files left behind would be read by the next test.
    std::filesystem::path m_path =
        std::filesystem::temp_directory_path() / fmt::format("content{}", getpid());
};

} // namespace

TEST(Content, TemplatesInheritAndReferToEachOther) {
    Folder folder;
    HeadlessScene scene;
    folder.Write("Layers.layers.json", R"({"m_numbers": {"Player": 10, "Enemy": 12},
        "m_meetings": {"Player": ["Enemy"]}})");
    // Soup and Bread name each other. The Cook template asks for Soup, which pulls in Bread, which
    // finds Soup already in the catalogue though not yet read to its end.
    folder.Write("Food/Soup.recipe.json", R"({"amount": 5, "size": "Large", "after": "Food/Bread",
        "byLevel": {"3": [1, 2.5]}, "bySize": {"Large": 4}})");
    folder.Write("Food/Bread.recipe.json", R"({"after": "Food/Soup"})");
    // Hand is a child of the root; ../Spoon goes from Hand up to the root and down again to Spoon.
    folder.Write("Crew/Cook.template.json", R"({
        "layer": "Enemy", "scale": 2,
        "components": {"Cook": {"recipe": "Food/Soup", "helper": "Hand", "next": "@Crew/Chef"}},
        "children": {
            "Hand": {"components": {"Cook": {"spoon": "../Spoon"}}},
            "Spoon": {"position": [1, 2]}
        }})");
    folder.Write("Crew/Chef.template.json", R"({
        "components": {"Cook": {"speed": 9, "enabled": false}, "Cook 2": {"speed": 4}}})");
    // By key this file comes first, so its parent and that of Bowl have to be pulled in. The
    // inherited Spoon gets an angle and keeps its position.
    folder.Write("Crew/Apprentice.template.json", R"({
        "parent": "Crew/Cook", "layer": "Player",
        "components": {"Cook": {"speed": 0.5}},
        "children": {"Spoon": {"angle": 90}, "Bowl": {"parent": "Crew/Chef"}}})");
    ASSERT_EQ(folder.Read(), 0);

    auto& catalogue = Catalogue::Get();
    const auto& soup = catalogue.Load<Recipe>("Food/Soup");
    EXPECT_EQ(soup.amount, 5);
    EXPECT_EQ(soup.size, Size::Large);
    EXPECT_EQ(soup.byLevel.at(3)[1], 2.5f);
    EXPECT_EQ(soup.bySize.at(Size::Large), 4);
    EXPECT_TRUE(soup.after->ready);
    EXPECT_EQ(catalogue.WithLabels<Recipe>({"Food"}).size(), 2u);
    EXPECT_EQ(catalogue.WithLabels<Recipe>({"Food", "Crew"}).size(), 0u);

    const Cook& cook = Instantiate(*catalogue.LoadTemplate("Crew/Apprentice").Find<Cook>());
    EXPECT_EQ(cook.Object().Layer(), 10);
    EXPECT_EQ(cook.Object().LocalScale().z, 2);
    EXPECT_EQ(cook.speed, 0.5f);
    EXPECT_EQ(cook.recipe, &soup);
    // References within the tree lead to the copy's own Spoon, while the recipe above is the one
    // shared asset.
    EXPECT_EQ(cook.helper->spoon, cook.Object().Child("Spoon"));
    EXPECT_TRUE(cook.helper->spoon->LocalPosition() == Vec3(1, 2));
    EXPECT_EQ(cook.helper->spoon->LocalAngle(), 90);
    EXPECT_EQ(cook.next->speed, 9);
    EXPECT_FALSE(cook.next->Enabled());
    EXPECT_EQ(cook.Object().Child("Bowl")->FindAll<Cook>()[1]->speed, 4);
    // The meeting stands only with Player, which is 10, yet holds for Enemy, 12, too: its mask has
    // bit 10.
    EXPECT_EQ(Layers::MeetsMask(12), 1u << 10);

    EXPECT_THROW(catalogue.Load<Recipe>("Food/Cake"), std::runtime_error);
    EXPECT_THROW(catalogue.Load<Recipe>("Crew/Cook"), std::runtime_error);
    EXPECT_FALSE(catalogue.Has("Food/Cake"));
}

TEST(Content, ADerivedClassTakesThePlaceOfAComponent) {
    Folder folder;
    HeadlessScene scene;
    RegisterClasses<HeadCook>();
    // A path that begins with / starts at the root: / is the root itself, /Hand its child. Grand
    // stands behind Plain because it needs it loaded.
    folder.Write("Inn.templates.json", R"({
        "Plain": {"components": {"Cook": {"speed": 2, "spoon": "Hand"}},
                  "children": {"Hand": {"components": {"Cook": {"helper": "/", "spoon": "/Hand"}}}}},
        "Grand": {"parent": "Inn/Plain", "components": {"HeadCook": {"replaces": "Cook"}}}})");
    ASSERT_EQ(folder.Read(), 0);

    const SceneObject& inn = Catalogue::Get().LoadTemplate("Inn/Grand");
    Cook* head = inn.Find<HeadCook>();
    const Cook& hand = *inn.Child("Hand")->Find<Cook>();
    // The replaced Cook is gone, and the one on Hand is not among these.
    ASSERT_EQ(inn.FindAll<Cook>(), std::vector{head});
    EXPECT_EQ(head->speed, 2);
    EXPECT_EQ(head->spoon.Get(), &hand.Object());
    // Hand's reference was written for the Cook and now leads to its replacement.
    EXPECT_EQ(hand.helper.Get(), head);
    EXPECT_EQ(hand.spoon.Get(), &hand.Object());
}

TEST(Content, AnotherTemplateTakesThePlaceOfAChild) {
    Folder folder;
    HeadlessScene scene;
    // The cook refers to Stove and Stove/Pot by path, and both have to lead into the tree from
    // Range once it has replaced Stove. That tree brings a Pot with speed 4, but no Soot.
    folder.Write("Tavern.templates.json", R"({
        "Plain": {"components": {"Cook": {"spoon": "Stove", "helper": "Stove/Pot"}},
                  "children": {"Stove": {"children": {"Pot": {"components": {"Cook": {}}},
                                                      "Soot": {}}}}},
        "Range": {"children": {"Pot": {"components": {"Cook": {"speed": 4}}}}},
        "Grand": {"parent": "Tavern/Plain",
                  "children": {"Stove": {"parent": "Tavern/Range", "replaces": true}}}})");
    ASSERT_EQ(folder.Read(), 0);

    const SceneObject& tavern = Catalogue::Get().LoadTemplate("Tavern/Grand");
    const Cook& cook = *tavern.Find<Cook>();
    ASSERT_EQ(tavern.Children().size(), 1u);
    EXPECT_FALSE(tavern.Child("Stove/Soot"));
    EXPECT_EQ(cook.spoon.Get(), tavern.Child("Stove"));
    ASSERT_EQ(cook.helper.Get(), tavern.Child("Stove/Pot")->Find<Cook>());
    EXPECT_EQ(cook.helper->speed, 4);
}

// The key "Stall/Sign" might lie in the file "Stall", which needs all of the cart.
TEST(Content, AskingForWhatIsLoadedReadsNoFileWithAShorterKey) {
    Folder folder;
    HeadlessScene scene;
    // Front pulls in Stall/Sign. When Back asks for it again, the key must not be shortened to
    // Stall: that file still waits and needs the values of Cart, which is only half read, so
    // reading it would fail.
    folder.Write("Cart.template.json", R"({"children": {
        "Front": {"parent": "Stall/Sign"}, "Back": {"parent": "Stall/Sign"}}})");
    folder.Write("Stall/Sign.template.json", "{}");
    folder.Write("Stall.template.json", R"({"parent": "Cart"})");
    ASSERT_EQ(folder.Read(), 0);
    EXPECT_EQ(Catalogue::Get().LoadTemplate("Stall").Children().size(), 2u);
}

TEST(Content, OneFileHoldsManyTemplates) {
    Folder folder;
    HeadlessScene scene;
    // No file has the key Kitchen/Slow, so it is shortened to Kitchen, and all of that file is
    // loaded before the trainee goes on.
    folder.Write("Cooks/Trainee.template.json", R"({"parent": "Kitchen/Slow",
        "components": {"Cook": {"next": "@Kitchen/Fast"}}})"); // read before the others
    folder.Write("Kitchen.templates.json", R"({
        "Slow": {"components": {"Cook": {"speed": 0.5}}},
        "Fast": {"parent": "Kitchen/Slow", "components": {"Cook": {"speed": 3}}}})");
    folder.Write("Soups.recipes.json", R"({"Cold": {}, "Hot": {}})");
    ASSERT_EQ(folder.Read(), 0);
    EXPECT_EQ(Catalogue::Get().WithLabels<Recipe>({"Soups"}).size(), 2u);

    const Cook& trainee = *Catalogue::Get().LoadTemplate("Cooks/Trainee").Find<Cook>();
    EXPECT_EQ(trainee.speed, 0.5f);
    EXPECT_EQ(trainee.next->speed, 3);
    EXPECT_EQ(Catalogue::Get().WithLabels<Template>({"Kitchen"}).size(), 2u);
}

TEST(Content, ErrorsNameFileAndLine) {
    const struct {
        const char* name;
        const char* text;
        const char* message;
    } cases[] = {
        {"a.recipe.json", "{\n\"amount\": 3,\n\"amount\": 4}", ":3: \"amount\" stands here twice"},
        {"b.recipe.json", "{\n\n\"amount\": 300\n}", ":3: 300 is out of range"},
        {"c.recipe.json", "{\"amount\": 3,\n\"size\": \"Huge\"}", ":2: \"Huge\" is no Size"},
        {"d.recipe.json", "{\n\"weight\": 3}", ":2: Recipe has no field weight"},
        {"e.recipe.json", "{\n\"byLevel\": {\n\"1\": [1,\n\"x\"]}}",
         ":3: expected a number, found a string"},
        {"f.recipe.json", "{\n\"amount\": 3,,}", ":2: "},
        {"g.template.json", "{\"components\": {\n\"Cook\": {\n\"helper\": \"Foot\"}}}",
         ":3: \"Foot\" leads to no Cook"},
        {"h.template.json", "{\"components\": {\n\"Baker\": {}}}",
         ":2: there is no component \"Baker\""},
        {"layer.template.json", "{\n\"layer\": 77}", ":2: 77 is no layer"},
        {"i.template.json", "{\n\"parent\": \"i\"}", ":2: i and i are made of each other"},
        {"m.template.json", "{\"components\": {\n\"Cook\": {},\n\"Cook 3\": {}}}",
         ":3: too few of this class come before \"Cook 3\""},
        {"n.template.json", "{\"children\": {\n\"Arm\": {},\n\"Arm/Hand\": {}}}",
         ":3: there is no child \"Arm/Hand\""},
        {"r.template.json", "{\"children\": {\n\"..\": {}}}", ":2: no child can be called \"..\""},
        {"j.song", "", ": nobody reads .song"},
        {"k.recipe.json", "{\n\"after\": \"nowhere\"}", ":2: \"nowhere\" leads to no Recipe"},
        {"o.template.json", "{\n\"active\": 1}", ":2: expected true or false, found a number"},
        {"p.template.json", "{\n\"parent\": 1}", ":2: expected a text, found a number"},
        {"q.template.json", "{\"components\": {\n\"Cook x\": {}}}",
         ":2: \"Cook x\" is no class with its number"},
    };
    for (const auto& [name, text, message] : cases) {
        // Gone at the end of each turn, so that Read meets one file and counts one error.
        Folder folder;
        folder.Write(name, text);
        EXPECT_EQ(folder.Read(), 1) << name;
        EXPECT_NE(Log::Recent().back().text.find(std::string(name) + message), std::string::npos)
            << name << ": " << Log::Recent().back().text;
        EXPECT_FALSE(Catalogue::Get().Has(std::string(1, *name))) << "a half-read one is none";
        Log::Clear();
    }
}

TEST(Content, TwoFilesOfOneKeyCountAsAnError) {
    Folder folder;
    // Both keys end before the first dot and are Twin. Whichever file is found first is then read
    // without error, even the second, which holds no recipe at all, so the clash alone is counted.
    folder.Write("Twin.recipe.json", "{}");
    folder.Write("Twin.recipes.json", "{}");
    EXPECT_EQ(folder.Read(), 1);
    Log::Clear();
}

TEST(Content, RecordsComeBackFromTheirJson) {
    Recipe soup, copy;
    soup.amount = -3;
    soup.size = Size::Large;
    soup.byLevel = {{-1, {0.1f}}, {7, {}}};
    soup.bySize = {{Size::Large, 2}};
    const Json json = WriteFields(ClassOf<Recipe>(), &soup);
    EXPECT_EQ(json["size"], 1); // numbers in records, names in content
    ReadRecord(copy, Json::from_cbor(Json::to_cbor(json)));
    EXPECT_TRUE(ClassOf<Recipe>().HasEqualFields(&soup, &copy));

    // A record may hold unknown fields, unlike a content file, and fields it leaves out keep their
    // value: byLevel still has its two entries.
    ReadRecord(copy, Json::parse(R"({"unknown": 1, "amount": 9})"));
    EXPECT_EQ(copy.amount, 9);
    EXPECT_EQ(copy.byLevel.size(), 2u);
    EXPECT_FALSE(ClassOf<Recipe>().HasEqualFields(&soup, &copy));
}

TEST(Content, AShortFormIsWrittenOutAtItsFirstUseAndItsErrorsNameTheLine) {
    Folder folder;
    HeadlessScene scene;
    int written = 0;
    Catalogue::Get().AddTemplateKind("cook", [&](const Catalogue::File&, const Json& json) {
        written++;
        if (json["speed"] < 0) throw FieldError({"speed"}, "backwards");
        return Json{{"components", {{"Cook", json}}}};
    });
    folder.Write("Canteen.cooks.json", "{\"Quick\": {\"speed\": 3},\n\"Odd\": {\n\"speed\": -1}}");
    EXPECT_EQ(folder.Read(), 0);
    EXPECT_EQ(written, 0);

    // Quick is written once. Odd is tried again in the second round, because Root puts the writer
    // back after a failure: 1 + 2 makes the 3 below.
    for (int times = 0; times < 2; times++) {
        EXPECT_EQ(Catalogue::Get().LoadTemplate("Canteen/Quick").Find<Cook>()->speed, 3);
        try {
            Catalogue::Get().LoadTemplate("Canteen/Odd");
            ADD_FAILURE();
        } catch (const ContentError& error) {
            EXPECT_TRUE(std::string(error.what()).ends_with("cooks.json:3: backwards"))
                << error.what();
        }
    }
    EXPECT_EQ(written, 3);
}

TEST(Content, AShortFormThatNeedsItselfIsRefused) {
    Folder folder;
    HeadlessScene scene;
    Catalogue::Get().AddTemplateKind("echo", [](const Catalogue::File& file, const Json&) {
        // Root has already taken the writer out, so this call finds neither writer nor root and
        // throws. The catalogue turns that into a ContentError with file and line.
        return Json{{"tag", Catalogue::Get().LoadTemplate(file.key).Name()}};
    });
    folder.Write("Valley.echo.json", "{}");
    EXPECT_EQ(folder.Read(), 0);
    EXPECT_THROW(Catalogue::Get().LoadTemplate("Valley"), ContentError);
}
