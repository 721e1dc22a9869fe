/*
 * Lists the fields of an ability's fixed row, its texts and its keywords, and joins the
 * description with the sentence about the cooldown. Each Describe names its base first and then
 * adds the fields of its own class.
 */
#include "data/records/ability_records.h"

#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "foundation/text/string_util.h"

namespace ZoDirovu::Data {

void AbilityFixedDataRecord::Describe(engine::Fields<AbilityFixedDataRecord>& fields) {
    using R = AbilityFixedDataRecord;
    fields.Base<DataRecord>();
    fields.Add<&R::category, &R::branchIndex, &R::obtainWay, &R::quality, &R::mass, &R::price,
               &R::needUnlock, &R::container, &R::icon, &R::grayIcon>();
}

void AbilityEntryDescription::Describe(engine::Fields<AbilityEntryDescription>& fields) {
    using R = AbilityEntryDescription;
    fields.Base<DataRecord>();
    fields.Add<&R::name, &R::description>();
}

void AbilityLocalizedDataRecord::Describe(engine::Fields<AbilityLocalizedDataRecord>& fields) {
    using R = AbilityLocalizedDataRecord;
    fields.Base<DataRecord>();
    fields.Add<&R::name, &R::description, &R::cd, &R::entries>();
}

// With the description "A。" and a cd of "5" this gives "A。冷却时间：5秒。". A cd that is empty or only
// spaces gives the description alone. The cd goes in as it is written, without being read as a
// number.
std::string AbilityLocalizedDataRecord::GetDescriptionWithCd() const {
    Kelvane::StringUtil::PooledStringBuilder text;
    text->append(description);
    if (!Kelvane::StringExtensions::IsNullOrWhiteSpace(cd))
        text->append("冷却时间：").append(cd).append("秒。");
    return *text;
}

} // namespace ZoDirovu::Data
