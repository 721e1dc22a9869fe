#pragma once

#include "engine/ref.h"

// What the game asks of its people, who are still to come. One takes its place with
// BecomeCurrent(); until then an idle one answers.
template <class T> class Neighbour {
public:
    static T& Current() {
        static T idle;
        return s_current ? *s_current : idle;
    }
    virtual ~Neighbour() = default;

protected:
    void BecomeCurrent() { s_current = static_cast<T*>(this); } // from the component's OnCreate

private:
    static inline engine::Ref<T> s_current;
};
