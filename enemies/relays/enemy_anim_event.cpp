/*
 * Carries out what an enemy's animations call for: turning to the target, muzzle flame, step
 * sounds and the stages of its death. BindTo stores the enemy in Owner, and everything else works
 * on that without checking it. OnEnterDeath and OnEndDeath frame the death with an effect each.
 * SpawnDeadBodyPieces does the bursting: general effect, sound, scattered pieces and a mark on the
 * ground, chosen by the enemy's image class or from fixed lists.
 */
#include "enemies/relays/enemy_anim_event.h"

#include "data/definitions/asset_keys.h"
#include "data/tables/enemy_data.h"
#include "enemies/abilities/attacks.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "world/pieces_gizmos.h"

using ZoDirovu::ImageClassOfEnemy;
using ZoDirovu::Data::EnemyData;

void EnemyAnimEvent::Describe(engine::Fields<EnemyAnimEvent>& fields) {
    using E = EnemyAnimEvent;
    fields.Base<BehavAvaRelay>();
    // DecidedDeadPieceList is not among these, because SpawnDeadBodyPieces fills it anew each
    // time.
    fields.Add<&E::WalkStepSFXPreList, &E::SuicideAb, &E::OnEnterDeathEffectPre,
               &E::OnEndDeathEffectPre, &E::IfSpawnGeneralDeathEffect, &E::DecideDeadPieceType,
               &E::DeadBodySmallPieceNum, &E::DeadBodyLargePieceNum, &E::FixedDeadPiecesPreList,
               &E::SpawnGroundEffectOnDeath, &E::m_GroundDeathEffect>();
    fields
        .Event<&E::FaceToPlayer, &E::SpawnIndieWGunFlame, &E::PlayStepSFXByIndex, &E::OnEnterDeath,
               &E::SpawnDeadBodyPieces, &E::SpawnGeneralDeathEffect, &E::OnEndDeath>();
}

void EnemyAnimEvent::BindTo(BehavAvatar& owner) {
    // Goes through the virtual Init, so a derived relay can add its own setup. For an avatar that
    // is no Enemy, Owner stays unset, and the events here need it.
    if (Enemy* enemy = owner.As<Enemy>()) Init(*enemy);
}

const BehavAvatar& EnemyAnimEvent::BoundActor() const { return *Owner; }

void EnemyAnimEvent::FaceToPlayer() { Owner->FaceToMyTargetVec(); }

void EnemyAnimEvent::SpawnIndieWGunFlame() {
    if (Owner->IndieWeaponObj) Owner->IndieWeaponObj->SpawnGunFlameEffect();
}

void EnemyAnimEvent::PlayStepSFXByIndex(int stepSFXIndex) {
    // The cast turns a negative index into a huge number, so this one comparison rejects both -1
    // and an index past the end.
    if (size_t(stepSFXIndex) < WalkStepSFXPreList.size())
        PlaySound(WalkStepSFXPreList[size_t(stepSFXIndex)], Owner->Object().Position());
}

// ---- Death

EffectAnimObj* EnemyAnimEvent::CoverOwnerWith(const engine::SceneObject* effectPre,
                                              engine::Vec3 place) const {
    return Owner->SpawnEffectAtSpecificPos(effectPre, place,
                                           BasicAvatar::TypeOfEffectRenderSort::CoverOwner, false);
}

void EnemyAnimEvent::ShowDeathEffect(const Prefab& effectPre) const {
    // There may be no effect to sort, so the result is checked before it is put in order with the
    // owner.
    if (EffectAnimObj* effect =
            CoverOwnerWith(effectPre.Get(), Owner->VEffectTrans_Center->Position()))
        effect->SyncRenderSortWithAnObj(*Owner);
}

void EnemyAnimEvent::OnEnterDeath() {
    Owner->OnEnterDeath();
    ShowDeathEffect(OnEnterDeathEffectPre);
    AudioManager::Instance()->PlayEnemyDeathVoice(Owner->EnemyImageClass,
                                                  Owner->Object().Position());
}

void EnemyAnimEvent::OnEndDeath() {
    // The suicide ability is closed first. The owner's own OnEndDeath comes last, because the
    // effect before it still reads the owner's place and drawing order.
    if (SuicideAb) SuicideAb->EndAbility();
    ShowDeathEffect(OnEndDeathEffectPre);
    Owner->OnEndDeath();
}

// What flies off a machine has the colour of its region's hulls.
static void PaintThePlates(EffectAnimObj& blast, const Enemy& enemy) {
    // Indexed by the number of the level, so the names must keep the order of DungeonLevel, and a
    // new level needs its name here.
    static constexpr const char* k_regionOfLevel[] = {"Desert", "Forest", "Station", "Cyber"};

    const auto* record = EnemyData::Instance().Fixed().TryGetValue(enemy.EnemyId);
    auto* plates = blast.Object().FindBelow<engine::ParticleEmitter>();
    // Without an emitter, a table row or a level, the blast keeps the look it was spawned with.
    // Null must not get past this line, since it has no name in the list.
    if (!plates || !record || (*record)->level == ZoDirovu::DungeonLevel::Null) return;
    plates->SetKind(&engine::Catalogue::Get().Load<engine::Particles>(
        fmt::format("Regions/{}/Particles/Plates", k_regionOfLevel[size_t((*record)->level)])));
}

void EnemyAnimEvent::SpawnGeneralDeathEffect() {
    namespace Keys = ZoDirovu::ResourceKey::EnemyGroup;
    const ImageClassOfEnemy image = Owner->EnemyImageClass;
    if (image == ImageClassOfEnemy::Null) return;

    // Only a pure machine counts. An enemy that is both machine and creature gets the biological
    // effect, and its plates aren't painted.
    const bool isMachine = image == ImageClassOfEnemy::Machanical;
    const std::string_view key =
        isMachine ? Keys::EnemyDeathEffect_Mac : Keys::EnemyDeathEffect_Bio;
    EffectAnimObj* effect = CoverOwnerWith(&engine::Catalogue::Get().LoadTemplate(key),
                                           Owner->VEffectTrans_Center->Position());
    if (effect && isMachine) PaintThePlates(*effect, *Owner);

    // A large enemy shakes the camera harder, 0.14 against 0.08 for all other sizes.
    const float strength = Owner->AvatarSize == SizeOfAvatar::Large ? 0.14f : 0.08f;
    MainLevelScene::Instance()->MainCamControl().DoCameraShake({1, 1}, 50, strength, 3,
                                                               Owner->Position());
}

void EnemyAnimEvent::SpawnDeadBodyPieces() {
    // An enemy that falls into a cliff leaves nothing at all: no blast, no sound, no pieces and no
    // mark.
    if (Owner->IsFallingIntoCliff) return;

    if (IfSpawnGeneralDeathEffect) SpawnGeneralDeathEffect();
    AudioManager::Instance()->PlayEnemyDeathExpSFX(Owner->EnemyImageClass,
                                                   Owner->Object().Position());

    // A copy is taken, so the authored list stays as it was.
    if (DecideDeadPieceType == TypeOfDecideDeadPiece::ByFixedList)
        DecidedDeadPieceList = FixedDeadPiecesPreList;
    else {
        // The pieces of an earlier death have to go first, as the two calls below only append.
        DecidedDeadPieceList.clear();
        RandomSelectDeadBodyByProperty(DeadBodySmallPieceNum, false);
        RandomSelectDeadBodyByProperty(DeadBodyLargePieceNum, true);
    }
    // With no pieces there is no mark on the ground either.
    if (DecidedDeadPieceList.empty()) return;

    PiecesGizmos::Scatter(DecidedDeadPieceList, Object().Position().XY());
    if (SpawnGroundEffectOnDeath) LeaveGroundRemain();
}

// No piece comes twice.
void EnemyAnimEvent::RandomSelectDeadBodyByProperty(int targetNum, bool areLarge) {
    using enum ImageClassOfEnemy;
    const EnemyData& table = EnemyData::Instance();
    const ImageClassOfEnemy image = Owner->EnemyImageClass;
    auto& pieces = DecidedDeadPieceList;
    // Remembers where this call's pieces begin. What an earlier call has chosen lies before it and
    // must be neither shuffled nor cut.
    const size_t before = pieces.size();
    const auto offer = [&](const auto& some) {
        pieces.insert(pieces.end(), some.begin(), some.end());
    };

    // A MacAndBio enemy passes both checks, so its pieces are drawn from the two lists together.
    if (image == Biological || image == MacAndBio)
        offer(areLarge ? table.BioLargeDeadPieces() : table.BioSmallDeadPieces());
    if (image == Machanical || image == MacAndBio)
        offer(areLarge ? table.MacLargeDeadPieces() : table.MacSmallDeadPieces());

    // Shuffling the candidates and keeping the first few makes a random choice. If 12 small pieces
    // are there already and 4 large ones are wanted, only the entries from 12 on are shuffled, and
    // the list is cut to 16.
    engine::Shuffles().Shuffle(std::span(pieces).subspan(before));
    // With fewer candidates than wanted, all of them stay. A negative number counts as zero.
    pieces.resize(std::min(pieces.size(), before + size_t(std::max(targetNum, 0))));
}

static engine::SceneObject* GroundRemainOf(ImageClassOfEnemy image) {
    const EnemyData& table = EnemyData::Instance();
    // Each class is named and there is no default, so a compiler can warn when a new one is not
    // handled.
    switch (image) {
    case ImageClassOfEnemy::Machanical:
        return table.MacDeadGroundRemain();
    case ImageClassOfEnemy::Biological:
        return table.BioDeadGroundRemain();
    case ImageClassOfEnemy::MacAndBio:
        return table.BioAndMacDeadGroundRemain();
    case ImageClassOfEnemy::Null:
        break;
    }
    return nullptr;
}

void EnemyAnimEvent::LeaveGroundRemain() const {
    // Indexed by the number of the avatar's size, so the order must match that enum.
    constexpr float k_scaleBySize[] = {0.5f, 0.8f, 1};

    const engine::SceneObject* remainPre = DecideDeadPieceType == TypeOfDecideDeadPiece::ByFixedList
                                               ? m_GroundDeathEffect.Get()
                                               : GroundRemainOf(Owner->EnemyImageClass);
    // No mark is a valid choice: the fixed one may be unset, and the Null class has none.
    if (!remainPre) return;

    const float scale = k_scaleBySize[size_t(Owner->AvatarSize)];
    MainLevelScene::Instance()
        ->GizmosPool()
        .Spawn(*remainPre, Owner->Position().XY())
        .SetLocalScale({scale, scale, 1});
}
