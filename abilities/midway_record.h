#pragma once

#include "engine/component.h"
#include "engine/fields.h"
#include "foundation/persistence/midrun.h"

// The mid-run record of an ability or an action is a described struct whose fields are named like
// described fields of the component. That is all it takes to fill it and to read it back.

namespace midway_detail {
void CopyFieldsOfSameName(const engine::ClassInfo& toClass, void* to,
                          const engine::ClassInfo& fromClass, const void* from);
}

template <class Record> Record RecordOf(const engine::Component& component) {
    Record record;
    midway_detail::CopyFieldsOfSameName(engine::ClassOf<Record>(), &record, component.Class(),
                                        &component);
    return record;
}

template <class Record>
ZoDirovu::SaveDataContainer BoxedRecordOf(const engine::Component& component) {
    return ZoDirovu::SaveDataContainer(RecordOf<Record>(component));
}

template <class Record>
void RestoreFromRecord(engine::Component& component, const ZoDirovu::SaveDataContainer& container) {
    const auto record = container.Unbox<Record>();
    midway_detail::CopyFieldsOfSameName(component.Class(), &component, engine::ClassOf<Record>(),
                                        &record);
}
