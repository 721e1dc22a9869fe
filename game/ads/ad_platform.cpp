/*
 * Asks the current world's application whether there is a network.
 */
#include "game/ads/ad_platform.h"

#include "engine/app/application.h"

bool IAdPlatform::IsConnected() {
    return engine::World::Current().Get<engine::Application>().network->IsConnected();
}
