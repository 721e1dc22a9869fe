/*
 * Strings lines between pillars and takes them down when a pillar dies or despawns. A link is
 * noted at both ends, WpWhichILink on the pillar that owns the line and WpWhichLinkMe on the
 * other, so the two are set and cleared together.
 */
#include "enemies/automata/warden_pillar.h"

#include "abilities/skills/summoning_skills.h"
#include "actions/automata/am_attacks.h"
#include "engine/fields.h"
#include "projectiles/basic_projectile.h"

static constexpr float k_lineThickness = 0.5f;

void WardenPillar::Describe(engine::Fields<WardenPillar>& fields) {
    fields.Base<Automata>();
    fields.Add<&WardenPillar::CurrentProAct, &WardenPillar::EMPAct>();
}

AAb_Warden* WardenPillar::WardenAAb() const {
    return RelativeBEAAb ? RelativeBEAAb->As<AAb_Warden>() : nullptr;
}

void WardenPillar::OnCallOutAnimEndFunc() {
    AAb_Warden* skill = WardenAAb();
    if (!skill) return;

    skill->CheckPillarLink(*this);
    if (skill->DealEMPOnPlacedFlag()) EMPAct->ReadyToExeAction();
}

void WardenPillar::LinkTheWp(WardenPillar& targetWP, float distance) {
    WpWhichILink = &targetWP;
    targetWP.WpWhichLinkMe = this;

    CurrentProAct->ReadyToExeAction();
    RelativeCurrentPro = CurrentProAct->SpawnedPro();
    if (!RelativeCurrentPro) return;

    BasicProjectile& line = *RelativeCurrentPro;
    const engine::Vec2 toOther = (targetWP.Position() - Position()).XY();
    // The line is centred between the pillars: from x 2 to x 8, toOther is 6 and the middle lies
    // at 5.
    line.Object().SetPosition(Position().XY() + toOther / 2);
    line.SetTowardVec(toOther);
    line.ChangeSpriteRenderSize({distance, 1});
    line.ChangeNormalColliderSize({distance, k_lineThickness});
}

void WardenPillar::CancelTheLink() {
    DropMyLine();
    // The line that ends here belongs to the other pillar, so that one has to drop it.
    if (WpWhichLinkMe) WpWhichLinkMe->DropMyLine();
}

void WardenPillar::DropMyLine() {
    // The field is emptied before the line ends, so a despawn after a death finds nothing left to
    // end.
    if (auto line = std::exchange(RelativeCurrentPro, nullptr))
        line->EnterTheEndOfPro(AbstractProjectile::TypeOfProEndLife::Naturally);
    if (auto other = std::exchange(WpWhichILink, nullptr)) other->WpWhichLinkMe = nullptr;
}

void WardenPillar::EnterDyingInLogic() {
    Automata::EnterDyingInLogic();
    CancelTheLink();
    if (AAb_Warden* skill = WardenAAb()) skill->WhenPillarAmDeath(*this);
}

void WardenPillar::OnDespawned() {
    CancelTheLink();
    Automata::OnDespawned();
}
