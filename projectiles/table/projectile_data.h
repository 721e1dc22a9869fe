#pragma once

#include "foundation/objects/singletons.h"
#include "projectiles/table/projectile_model.h"

#include <map>

// The table of the shots that are built from data: each row joins a logic, a shell and numbers.
class ProjectileData : public Kelvane::SingletonMonoClass<ProjectileData> {
public:
    using Model = ProjectileModel;

    static constexpr std::string_view m_CSVPath = "ProjectileCSV";
    static void Describe(engine::Fields<ProjectileData>& fields);

    static const Model* GetData(int id); // absent for an unknown id, and for a faulty row
    static bool LoadComplete();
    const std::map<int, Model>& Rows() const { return m_idToData; }

    // Adds the rows of a table. A faulty row is logged and left out; a faulty head or id ends the
    // load.
    void ParseCSV(std::string_view text);

    void OnCreate() override;

private:
    class Row;
    Model Build(int id, const Row& row) const;

    // The folders in which the assets lie that rows name.
    std::string m_proShellConfigureLabel = "ProShellConfigure";
    std::string m_proShellPrefabLabel = "ProShell";
    std::string m_proBuffConfigureLabel = "ProBuffConfigure";
    std::string m_proBuffPrefabLabel = "BuffGroup";
    std::string m_logicPrefabLabel = "ProLogic";

    std::map<int, Model> m_idToData;
    bool m_loadComplete = false;
};
