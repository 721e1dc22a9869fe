#pragma once

#include "enemies/automata/automata.h"

class AAb_Warden;
class AbActAmLaunchPro;
class BasicProjectile;

// A pillar of the warden skill. It strings a line to one other pillar, and holds the end of one.
class WardenPillar : public Automata {
public:
    static void Describe(engine::Fields<WardenPillar>& fields);

    void LinkTheWp(WardenPillar& targetWP, float distance);
    void CancelTheLink();

    void EnterDyingInLogic() override;
    void OnDespawned() override;

    engine::SpawnRef<WardenPillar> WpWhichILink;
    engine::SpawnRef<WardenPillar> WpWhichLinkMe;

protected:
    void OnCallOutAnimEndFunc() override;

private:
    AAb_Warden* WardenAAb() const;
    void DropMyLine();

    engine::Ref<AbActAmLaunchPro> CurrentProAct;
    engine::Ref<AbActAmLaunchPro> EMPAct;

    engine::SpawnRef<BasicProjectile> RelativeCurrentPro;
};
