#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Kelvane {

namespace Core {

// Something that is set up once, after it was made: with an owner, or as IInitialize<> alone.
template <class TOwner = void> class IInitialize {
public:
    virtual ~IInitialize() = default;
    virtual bool IsInitialized() const = 0;
    virtual TOwner* Owner() const = 0;
    virtual void Init(TOwner& owner) = 0;
};

template <> class IInitialize<void> {
public:
    virtual ~IInitialize() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Init() = 0;
};

} // namespace Core

using namespace Core;

// A named piece of work whose progress can be shown, from 0 to 1.
class ITask {
public:
    virtual ~ITask() = default;
    virtual const std::string& TaskId() const = 0;
    virtual bool IsDone() const = 0;
    virtual float Progress() const = 0;
    virtual void Report(float value) = 0;
};

// Which things of a source drop, and how many.
template <class T> class IDroppingRule {
public:
    virtual ~IDroppingRule() = default;
    virtual std::optional<int> LimitedDroppingNum() const = 0;
    virtual void SetLimitedDroppingNum(std::optional<int> num) = 0;
    virtual std::vector<T> GetAllowDropped(std::span<const T> source) = 0;
    virtual bool ValidSource(std::span<const T> source) const = 0;
};

// An asset that table rows name by a code of its own instead of its key.
class IFeatureCode {
public:
    virtual ~IFeatureCode() = default;
    virtual const std::string& GetFeatureCode() const = 0;
    virtual void SetFeatureCode(std::string code) = 0;
    virtual int GetNonFeatureFlags() const = 0;
};

} // namespace Kelvane
