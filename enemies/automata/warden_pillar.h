#pragma once

#include "enemies/automata.h"

class AAb_Warden;
class AbActAmLaunchPro;
class AbstractProjectile;

// A pillar of the warden skill. It strings a line to one other pillar, and holds the end of one.
class WardenPillar : public Automata {
public:
    static void Describe(engine::Fields<WardenPillar>& fields);

    void LinkTheWp(WardenPillar& targetWP, float distance);
    void CancelTheLink();

    void InitAutomata(engine::Component& summoner) override;

    engine::SpawnRef<WardenPillar> WpWhichILink;
    engine::SpawnRef<WardenPillar> WpWhichLinkMe;

private:
    engine::Ref<AbActAmLaunchPro> CurrentProAct;
    engine::Ref<AbActAmLaunchPro> EMPAct;

    engine::SpawnRef<AAb_Warden> WardenAAb;
    engine::SpawnRef<AbstractProjectile> RelativeCurrentPro;
};
