#pragma once

enum class TotalTypeOfGiz {
    UnbreakableVirtual,
    BreakableVirtual,  // on the layer of gizmos: shots damage it and fly on
    BreakableObstacle, // on the layer of obstacles, tagged "Bunker"
    UnbreakableObstacle
};

enum class TypeOfDmgSourceLim { Unlim, OnlyPlayer, OnlyEnemy };

// Whatever shots may break. They ask whose damage it takes before they deal theirs.
class IBreakableObj {
public:
    virtual TypeOfDmgSourceLim CurDmgSourceLim() const = 0;
    virtual TotalTypeOfGiz CurGizmosTotalType() const = 0;

    virtual void TakeDamage(int actualDmg) = 0;
    virtual void BreakActionByDmg(int breakProgIndex) = 0; // stages 1 and 2; 3 destroys it
    virtual void BrokenOnce() = 0;

protected:
    ~IBreakableObj() = default;
};
