/*
 * Sets up a still picture of a fight from sprites, tiled sprites, lights and particle emitters.
 * BuildDesertFight makes the camera and then calls one builder for each part of the room; nearly
 * all of them end in Put, which turns draft pixels into a place in the world. What covers what is
 * decided by order numbers: fixed ones for the room and the shots, the y of the feet for whoever
 * stands in it. The builders share only the constants of the floor, so moving an edge moves the
 * walls, caps and lips with it.
 */
#include "engine/gallery/desert_fight.h"

#include "engine/content/catalogue.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"

namespace engine {

namespace {

// Order numbers from the ground up. Whoever stands lower in the picture stands in front, so actors
// take the y of their feet.
enum Order {
    // The room runs from -1000 to Marks at -993. Feet between 0 and 1080 fall above that and below
    // the shots at 2000.
    Floor = -1000,
    Decals,
    Lights,
    Shade,
    Walls,
    Caps,
    Lips,
    Marks,
    Shots = 2000,
    Flashes
};

// Places are pixels of a picture of 1920 x 1080, as on a draft.
constexpr Vec2 k_draft{1920, 1080};
// Pixels count down from the upper left corner, the world counts up from the middle: {960, 540}
// becomes {0, 0}, and {960, 440} lies 100 pixels above it.
Vec2 PlaceOf(Vec2 pixel) {
    return Vec2{pixel.x - k_draft.x / 2, k_draft.y / 2 - pixel.y} / Picture::k_pixelsPerUnit;
}

struct Look {
    Vec2 scale{1, 1};
    float angle = 0;
    Color color;
};

// The name serves twice, for the object and for the picture under "art/". The sprite is returned
// so that callers can add light, shading or a tiled shape.
SpriteRenderer& Put(const std::string& picture, Vec2 pixel, int order, const Look& look = {}) {
    SceneObject& object = SceneObject::Create(picture);
    object.SetPosition(PlaceOf(pixel));
    object.SetAngle(look.angle);
    object.SetLocalScale({look.scale.x, look.scale.y, 1});
    auto& sprite = object.Add<SpriteRenderer>();
    sprite.SetPicture(&Catalogue::Get().Load<Picture>("art/" + picture));
    sprite.SetOrder(order);
    sprite.SetColor(look.color);
    return sprite;
}

// From its pivot on, as often as it fits into that many pixels.
void Tile(const std::string& picture, Vec2 pixel, Vec2 size, int order, const Look& look = {}) {
    SpriteRenderer& sprite = Put(picture, pixel, order, look);
    sprite.SetShape(PictureShape::Tiled);
    // The size is meant before scale and angle: 72 pixels at a scale of 0.6 show as about 43, and
    // a strip turned by 90 has its width running upwards.
    sprite.SetSize(size / Picture::k_pixelsPerUnit);
}

void PutLight(Vec2 pixel, float scale, Color color, int order = Lights) {
    Put("fx_light", pixel, order, {{scale, scale}, 0, color}).SetLight(true);
}

void Emit(const std::string& particles, Vec2 pixel, int order) {
    SceneObject& object = SceneObject::Create(particles);
    object.SetPosition(PlaceOf(pixel));
    auto& emitter = object.Add<ParticleEmitter>();
    emitter.SetKind(&Catalogue::Get().Load<Particles>("art/Effects/" + particles));
    emitter.SetOrder(order);
}

// The floor is 1752 by 830 pixels, and the faces of the upper wall take the 104 above it.
constexpr float k_left = 84, k_right = 1836, k_top = 196, k_bottom = 1026; // of the floor
constexpr float k_width = k_right - k_left, k_height = k_bottom - k_top;
constexpr float k_faceHeight = 104;

void BuildFloor() {
    Tile("floor_desert", {k_left, k_top}, {k_width, k_height}, Floor);

    // Three clusters and a few singles, never a grid.
    static constexpr struct {
        Vec2 at;
        int kind;
    } k_decals[] = {{{420, 760}, 0},  {{560, 850}, 0},  {{600, 730}, 3},  {{1330, 420}, 0},
                    {{1480, 480}, 0}, {{1250, 900}, 1}, {{1420, 940}, 1}, {{300, 520}, 1},
                    {{860, 300}, 1},  {{980, 980}, 0},  {{1700, 640}, 2}, {{190, 930}, 2},
                    {{1180, 260}, 2}, {{760, 980}, 3},  {{1640, 300}, 3}, {{1090, 700}, 3},
                    {{240, 300}, 3},  {{1560, 860}, 0}};
    // The kind picks the picture. An x that divides by 4 mirrors it, so 420 is mirrored and 1330
    // is not: it looks varied but is the same every time.
    for (const auto& [at, kind] : k_decals)
        Put("decal_desert_" + std::to_string(kind), at, Decals,
            {{int(at.x) % 4 ? 1.0f : -1.0f, 1}, 0, k_white.WithAlpha(0.9f)});

    const Color lamp = Rgb(0xffc070), dusk = Rgb(0x1a1434, 0.42f);
    PutLight({820, 600}, 6, lamp.WithAlpha(0.13f));
    PutLight({1500, 420}, 3.6f, lamp.WithAlpha(0.08f));
    // The same picture as the lamps but without SetLight, tinted dark, to dim the corners and
    // edges.
    Put("fx_light", {130, 1000}, Lights, {{4.4f, 4.4f}, 0, dusk});
    Put("fx_light", {1830, 1000}, Lights, {{4.8f, 4.8f}, 0, dusk});
    Put("fx_light", {1080, 1080}, Lights, {{3.4f, 3.4f}, 0, dusk});
    Put("fx_light", {1850, 260}, Lights, {{2.6f, 2.6f}, 0, dusk});
}

void BuildWalls() {
    Tile("fx_wallshade", {k_left, k_top}, {k_width, 72}, Shade);
    // The left strip starts at the bottom and runs up, the right one starts at the top and runs
    // down. Turned in these opposite ways, both have the same edge of the picture towards the
    // floor.
    Tile("fx_wallshade", {k_left, k_bottom}, {k_height, 72}, Shade,
         {{1, 0.6f}, 90, k_white.WithAlpha(0.7f)});
    Tile("fx_wallshade", {k_right, k_top}, {k_height, 72}, Shade,
         {{1, 0.45f}, -90, k_white.WithAlpha(0.5f)});

    static constexpr int k_faces[] = {0, 1, 0, 2, 0, 1, 0, 0, 0, 0, 0, 1, 0, 2, 1, 0, 0, 2, 0};
    // The 19 faces stand 96 apart from x 48 to 1776. The row starts 36 pixels outside the floor,
    // where the side cap is drawn over it.
    float x = k_left - 36;
    for (int face : k_faces) {
        Put("wall_desert_" + std::to_string(face), {x, k_top}, Walls);
        x += 96;
    }

    // What lies outside hides where lights and walls end.
    constexpr float above = k_top - k_faceHeight, beside = k_left;
    // The caps are 92 pixels high above, 54 below and 84 wide at each side. The right one borrows
    // the width of the left, which fits only while the floor is centred: 1920 - 1836 is 84 too.
    Tile("cap_desert", {0, 0}, {k_draft.x, above}, Caps);
    Tile("cap_desert", {0, k_bottom}, {k_draft.x, k_draft.y - k_bottom}, Caps);
    Tile("cap_desert", {0, 0}, {beside, k_draft.y}, Caps);
    Tile("cap_desert", {k_right, 0}, {beside, k_draft.y}, Caps);

    // Both side lips run down from the top of the wall faces at 92 to the floor's end at 1026.
    for (float side : {k_left, k_right})
        Tile("lip_desert", {side, above}, {k_height + k_faceHeight, 20}, Lips, {{1, 1}, -90});
    // Reaches 7 pixels past the floor on each side, to meet the side lips at the corners.
    Tile("lip_desert", {k_left - 7, k_bottom}, {k_width + 14, 20}, Lips);
    Put("prop_door", {960, k_top + 4}, Lips, {{0.92f, 0.92f}});
}

void PutShadow(Vec2 pixel, float size) {
    // One less than the feet puts a shadow right behind its owner, yet over anybody standing at
    // least two pixels higher.
    Put("fx_shadow", pixel, int(pixel.y) - 1, {{size, size * 0.8f}, 0, k_white.WithAlpha(0.95f)});
}

// Height lifts only the picture. A hornet at y 390 with height 90 is drawn at 300, while its
// shadow and its order stay at 390.
SpriteRenderer& PutStanding(const std::string& picture, Vec2 pixel, float shadow, Vec2 scale,
                            float height = 0) {
    PutShadow(pixel, shadow);
    return Put(picture, pixel - Vec2{0, height}, int(pixel.y), {scale});
}

void BuildPlayer(Vec2 feet) {
    // Legs, armour and weapons share this order, so others pass wholly before or behind them. The
    // dust gets 5 more to lie over the feet.
    const int order = int(feet.y);
    Put("fx_light", feet - Vec2{0, 10}, Lights, {{1.9f, 1.3f}, 0, Rgb(0xfff0d0, 0.16f)})
        .SetLight(true);
    PutShadow(feet + Vec2{4, 0}, 1.12f);
    Put("weapon_blade_arc", feet + Vec2{40, -92}, order, {{1, 1}, 28});
    Put("mecha_engine_strider_walk_4", feet, order);
    Put("mecha_armor_hauler", feet - Vec2{0, 66}, order);
    Put("weapon_rifle_longtooth", feet + Vec2{-8, -86}, order, {{1, 1}, 3});
    Put("fx_dust", feet + Vec2{-66, 8}, order + 5, {{1, 1}, 0, k_white.WithAlpha(0.8f)});
    Put("fx_dust", feet + Vec2{-104, 2}, order + 5, {{0.6f, 0.6f}, 0, k_white.WithAlpha(0.6f)});
}

void BuildEnemies() {
    // Belongs to the bulwark of the next line, two pixels lower; move both together. Its order
    // keeps it on the ground, under all actors.
    Put("fx_target", {1250, 622}, Marks, {{1.35f, 1.1f}});
    PutStanding("enemy_bulwark", {1250, 620}, 1.5f, {-1, 1});
    PutStanding("enemy_stilt", {1530, 450}, 1.15f, {-0.95f, 0.95f});
    PutStanding("enemy_mite", {1060, 860}, 0.8f, {-1, 1});
    PutStanding("enemy_crawler", {1460, 800}, 1.2f, {-0.95f, 0.95f});
    PutStanding("enemy_hornet", {1190, 390}, 0.7f, {-1, 1}, 90);
    PutStanding("enemy_hornet", {1680, 640}, 0.7f, {-1, 1}, 90);
    // Colour and amount are those of the flash in Target::BeHit, held still here.
    PutStanding("enemy_mite", {930, 400}, 0.8f, {-1, 1})
        .SetShading({.FinalColor = Rgb(0xfff4e0), .TurnAmount = 0.85f}); // just hit
}

void BuildShots() {
    // The bolts climb 6 pixels for every 115 to 120 to the right, which is the angle of 3 that
    // they and the muzzle flash have.
    for (Vec2 at : {Vec2{835, 575}, Vec2{950, 569}, Vec2{1070, 563}})
        Put("shot_bolt", at, Shots, {{1, 1}, 3});
    for (int i = 0; i < 8; i++) {
        // Eight orbs from 134 to 225 degrees on an ellipse around {1290, 560}. Pixels count
        // downwards, so the first lies at the lower left, near {1061, 740}, and the last at the
        // upper left, near {1057, 383}.
        const Vec2 way = Rotated({1, 0}, 134 + float(i) * 13);
        Put("shot_orb", Vec2{1290, 560} + way * Vec2{330, 250}, Shots);
    }
    Put("shot_rocket", {1230, 905}, Shots, {{1, 1}, 174});
    Emit("Smoke", {800, 860}, Flashes);
    Emit("Sparks", {1182, 548}, Flashes);

    Put("fx_muzzle", {740, 580}, Flashes, {{0.9f, 0.9f}, 3});
    Put("fx_explosion_1", {1400, 270}, Flashes, {{0.85f, 0.85f}});
    Put("fx_explosion_2", {800, 900}, Flashes, {{0.7f, 0.7f}});
    Put("fx_explosion_0", {1182, 548}, Flashes, {{0.45f, 0.45f}});
    // These take the order of the flashes instead of Lights, so they lie over the actors and not
    // just the floor. Each sits at or near its muzzle flash, rocket or explosion.
    PutLight({760, 580}, 1, Rgb(0x2fc4ea, 0.38f), Flashes);
    PutLight({1262, 908}, 0.5f, Rgb(0xff8a30, 0.4f), Flashes);
    PutLight({1400, 270}, 2.2f, Rgb(0xff8a30, 0.3f), Flashes);
}

} // namespace

void BuildDesertFight() {
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.SetBackColor(Rgb(0x171222));
    camera.SetGrading(&Catalogue::Get().Load<Grading>("art/Regions/Desert"));

    BuildFloor();
    BuildWalls();
    BuildPlayer({640, 660});
    BuildEnemies();
    for (Vec2 at :
         {Vec2{250, 430}, Vec2{348, 438}, Vec2{296, 512}, Vec2{1640, 330}, Vec2{1738, 338}})
        PutStanding("prop_crate", at, 0.98f, {1, 1});
    PutStanding("prop_lootbox", {470, 930}, 1.05f, {1, 1});
    BuildShots();
}

} // namespace engine
