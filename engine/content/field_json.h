#pragma once

#include "engine/content/json.h"
#include "engine/fields.h"

#include <functional>

namespace engine {

// Something that doesn't fit the field list, and where.
struct FieldError : std::runtime_error {
    FieldError(JsonPath path, const std::string& message)
        : std::runtime_error(message), path(std::move(path)) {}
    JsonPath path;
};

// What goes wrong inside of the call went wrong in that member.
template <class Call> void InStep(std::string_view member, Call call) {
    try {
        call();
    } catch (FieldError& error) {
        error.path.emplace(error.path.begin(), member);
        throw;
    } catch (const ContentError&) {
        throw; // it names a file of its own
    } catch (const std::exception& error) {
        throw FieldError({std::string(member)}, error.what());
    }
}

// Reads described fields. Members that are missing keep the value that they have.
class FieldReader {
public:
    enum class Unknown { Refused, Ignored }; // content is strict, saved records are not

    // Finds what a reference's text means; the type tells what is asked for.
    using FindThing = std::function<Identified*(const std::string& text, const FieldType& type)>;

    explicit FieldReader(Unknown unknown, FindThing findThing = {})
        : m_unknown(unknown), m_findThing(std::move(findThing)) {}

    void Read(const ClassInfo& type, void* object, const Json& json);
    void Read(const FieldType& type, void* value, const Json& json);

    [[noreturn]] void Fail(const std::string& message) const { throw FieldError(m_path, message); }

    // Steps into a member or element while it lives, so that errors can tell where they happened.
    class Step {
    public:
        Step(FieldReader& reader, std::string name) : m_reader(reader) {
            m_reader.m_path.push_back(std::move(name));
        }
        ~Step() { m_reader.m_path.pop_back(); }
        Step(const Step&) = delete;

    private:
        FieldReader& m_reader;
    };

private:
    void ReadWhole(const FieldType& type, void* value, const Json& json);
    void ReadEnum(const FieldType& type, void* value, const Json& json);
    void ReadNumbers(float* numbers, size_t least, size_t most, const Json& json);
    void ReadColor(Color& color, const Json& json);
    void ReadRef(const FieldType& type, void* value, const Json& json);
    void ReadOwned(const FieldType& type, void* value, const Json& json);
    void ReadList(const FieldType& type, void* value, const Json& json);
    void ReadMap(const FieldType& type, void* value, const Json& json);

    Unknown m_unknown;
    FindThing m_findThing;
    JsonPath m_path;
};

// Writes described fields: enumerations by number, assets by key.
Json WriteFields(const ClassInfo& type, const void* object);
Json WriteValue(const FieldType& type, const void* value);

// A saved record: what is missing keeps its value, what is unknown is ignored.
template <class T> void ReadRecord(T& record, const Json& json) {
    FieldReader(FieldReader::Unknown::Ignored).Read(ClassOf<T>(), &record, json);
}

} // namespace engine
