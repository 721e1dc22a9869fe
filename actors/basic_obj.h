#pragma once

#include "engine/component.h"
#include "engine/signal.h"
#include "foundation/persistence/midrun.h"

namespace engine {
class SpriteRenderer;
}

class DungeonRoom;

// Whoever takes part in the drawing order: what stands lower on the screen stands in front.
class ISortObj {
public:
    virtual ~ISortObj() = default;
    virtual engine::SceneObject* GetBasePoint() const = 0; // its height decides
    virtual void UpdateSort(int sortOrder) = 0;
};

// The base of everything that stands in a room as a sprite: actors, equipment, devices, furniture.
class BasicObj : public engine::Component, public ISortObj, public IMidwaySaveable {
public:
    struct BasicObjSaveData {
        static void Describe(engine::Fields<BasicObjSaveData>&) {}
    };

    static void Describe(engine::Fields<BasicObj>& fields);

    // Raised by each set, also of the same room or of none.
    engine::Signal<DungeonRoom*> OnRelativeDungRoomChange;

    engine::SpriteRenderer* BaseSprite() const { return m_baseSprite.Get(); }
    void SetBaseSprite(engine::SpriteRenderer* sprite);
    engine::SceneObject* GetBasePoint() const final { return m_basePoint.Get(); }
    DungeonRoom* RelativeDungRoom() const { return m_RelativeDungRoom.Get(); }
    void SetRelativeDungRoom(const engine::Ref<DungeonRoom>& room);

    virtual void AssignRelativeRoom(const engine::Ref<DungeonRoom>& room);
    void ToggleRenderSort(bool toggle);
    virtual void UpdateSpriteRenderSort(int orderinlayer);
    void UpdateSort(int sortOrder) final { UpdateSpriteRenderSort(sortOrder); }
    // Below 0 when x comes first, as the higher one does; in whole units.
    static int CompareYPosition(const ISortObj& x, const ISortObj& y);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}

    void OnFirstFrame() override;
    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

protected:
    engine::Ref<engine::SpriteRenderer> m_baseSprite;
    engine::Ref<engine::SceneObject> m_basePoint;
    bool IfRenderSortOnSpawned = false;
    bool IfHasShadow = false;
    engine::Ref<engine::SpriteRenderer> ShadowSprite; // always lies at the same order

private:
    void InitRenderToggle();

    int m_shadowRenderSortIndex = 0;
    engine::Ref<DungeonRoom> m_RelativeDungRoom;
};
