/*
 * Links the kind names used in content to the global value types, then registers the component and
 * value classes, so that content can refer to both.
 */
#include "foundation/register.h"

#include "engine/content/catalogue.h"
#include "foundation/numeric/discrete_float.h"
#include "foundation/text/logger.h"
#include "foundation/values/global_values.h"

void Kelvane::RegisterFoundation() {
    auto& catalogue = engine::Catalogue::Get();
    catalogue.AddKind<GlobalBool>("globalBool");
    catalogue.AddKind<GlobalInt>("globalInt");
    catalogue.AddKind<GlobalFloat>("globalFloat");
    catalogue.AddKind<GlobalString>("globalString");
    engine::RegisterClasses<Logger, Utility::LoggerWriter, DiscreteFloat>();
}
