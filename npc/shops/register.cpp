/*
 * Registers the concrete shop classes with the engine in one call; the abstract SellerWindow is
 * left out.
 */
#include "npc/register.h"

#include "engine/fields.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_seller_window.h"
#include "npc/shops/mecha_views.h"

void RegisterShops() {
    engine::RegisterClasses<ArmsDealerWindow, ArmsChoiceButton, MechaSellerWindow,
                            MechaChoiceButton, MechaSummaryPanel, MechaAbilityDataPanel>();
}
