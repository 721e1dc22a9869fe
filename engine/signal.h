#pragma once

#include "engine/ref.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

// Whose listener it is: it ends with its owner, or already with the owner's present life.
class ListenerOwner {
public:
    ListenerOwner() = default;
    template <class T> ListenerOwner(T* owner) : m_id(IdentityOf(owner)), m_hasOwner(true) {}
    template <class T> static ListenerOwner ForThisLife(T* owner) {
        return ListenerOwner(owner).InPresentLife();
    }

    // The same owner, but only as long as the life that it has now.
    ListenerOwner InPresentLife() const {
        ListenerOwner result = *this;
        result.m_life = m_id.LastLife();
        result.m_endsWithLife = true;
        return result;
    }

    bool IsGone() const {
        return m_hasOwner && (!m_id.Find() || (m_endsWithLife && m_id.Life() != m_life));
    }

private:
    Identity m_id;
    uint32_t m_life = 0;
    bool m_hasOwner = false;
    bool m_endsWithLife = false;
};

namespace detail {

struct ListenerBase {
    ListenerOwner owner;
    uint64_t endedAt = k_notEnded; // calls that began earlier still reach it
    static constexpr uint64_t k_notEnded = UINT64_MAX;
};
uint64_t NextMoment();
void LogListenerFailure(); // the exception being handled

} // namespace detail

// One listener's place at a signal. Dropping it changes nothing.
class Connection {
public:
    Connection() = default;
    explicit Connection(std::weak_ptr<detail::ListenerBase> listener) : m_listener(listener) {}

    void Disconnect() {
        if (auto listener = m_listener.lock()) listener->endedAt = detail::NextMoment();
        m_listener.reset();
    }
    bool IsConnected() const {
        auto listener = m_listener.lock();
        return listener && listener->endedAt == detail::ListenerBase::k_notEnded &&
               !listener->owner.IsGone();
    }

protected:
    std::weak_ptr<detail::ListenerBase> m_listener;
};

// For owners that are no objects or components: the listener is never called after its end.
class ScopedConnection : public Connection {
public:
    ScopedConnection() = default;
    ScopedConnection(Connection connection) : Connection(std::move(connection)) {}
    ScopedConnection(ScopedConnection&& other) noexcept = default;
    ScopedConnection& operator=(ScopedConnection&& other) noexcept {
        std::swap(m_listener, other.m_listener);
        return *this;
    }
    ~ScopedConnection() {
        if (auto listener = m_listener.lock()) listener->endedAt = 0;
    }
};

// Calls its listeners in the order in which they came, on the list as it was when the call began.
// It may be raised again, changed, emptied or destroyed by what it calls. What a listener throws is
// logged: neither the others nor whoever raises the signal suffer from it.
template <class... Args> class Signal {
public:
    using Function = std::function<void(Args...)>;

    Connection Connect(Function function) { return Connect(ListenerOwner(), std::move(function)); }

    // Ends when the owner is destroyed; with ListenerOwner::ForThisLife(this) at its despawn.
    Connection Connect(ListenerOwner owner, Function function) {
        auto listener = std::make_shared<Listener>();
        listener->owner = owner;
        listener->function = std::move(function);
        auto next = std::make_shared<List>();
        if (m_listeners)
            for (const auto& old : *m_listeners)
                if (IsHeard(*old, detail::ListenerBase::k_notEnded - 1)) next->push_back(old);
        next->push_back(listener);
        m_listeners = std::move(next);
        return Connection(listener);
    }

    template <class T, class Class> Connection Connect(T* owner, void (Class::*method)(Args...)) {
        return Connect(ListenerOwner(owner),
                       [owner, method](Args... args) { (owner->*method)(args...); });
    }

    // Ends before its first call.
    Connection ConnectOnce(ListenerOwner owner, Function function) {
        auto connection = std::make_shared<Connection>();
        return *connection =
                   Connect(owner, [connection, function = std::move(function)](Args... args) {
                       connection->Disconnect();
                       function(args...);
                   });
    }

    void Raise(Args... args) const {
        if (!m_listeners) return;
        const auto list = m_listeners;
        const uint64_t began = detail::NextMoment();
        for (const auto& listener : *list) try {
                if (IsHeard(*listener, began)) listener->function(args...);
            } catch (...) {
                detail::LogListenerFailure();
            }
    }

    void Clear() { m_listeners = nullptr; }
    bool HasListeners() const {
        if (m_listeners)
            for (const auto& listener : *m_listeners)
                if (IsHeard(*listener, detail::ListenerBase::k_notEnded - 1)) return true;
        return false;
    }

    // The present listeners as a signal of their own, to be raised later.
    Signal Copy() const { return *this; }

    Signal() = default;
    Signal(Signal&&) = default;
    Signal& operator=(Signal&&) = default;

private:
    Signal(const Signal&) = default; // see Copy: listeners never travel unseen

    struct Listener : detail::ListenerBase {
        Function function;
    };
    using List = std::vector<std::shared_ptr<Listener>>;

    static bool IsHeard(const Listener& listener, uint64_t began) {
        return listener.endedAt > began && !listener.owner.IsGone();
    }

    std::shared_ptr<const List> m_listeners;
};

} // namespace engine
