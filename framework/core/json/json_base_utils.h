#pragma once
#include "engine/value/hash.h"

namespace Korvastel::Json {

// What all typed access to JSON objects is made of. A conversion is any `bool (const Value& json, T& value)`, or the other way round
// for writing; it answers whether the value converts.
class JsonBaseUtils {
public:
    // Throws when the object is none, as everything here and in JsonValuesUtils does.
    static void CheckJsonObject(const HashPtr& jsonObject);

    template<class T, class F> static bool TryGet(const HashPtr& jsonObject, F&& format, std::string_view key, T& value, const std::type_identity_t<T>& defaultValue = {}) {
        CheckJsonObject(jsonObject);
        const Value* json = jsonObject->Find(key);
        value = {};
        if (json && format(*json, value)) return true;
        value = defaultValue;
        return false;
    }
    template<class T, class F> static T GetValue(const HashPtr& jsonObject, F&& format, std::string_view key, const std::type_identity_t<T>& defaultValue = {}) {
        T value;
        TryGet(jsonObject, format, key, value, defaultValue);
        return value;
    }
    // Only what is a T already: HashPtr, ListPtr, std::string, int64_t and so on.
    template<class T> static bool TryCastFrom(const Value& json, T& value) {
        auto* same = json.If<T>();
        value = same ? *same : T();
        return same;
    }
    template<class T> static bool TryGetAndCast(const HashPtr& jsonObject, std::string_view key, T& value, const std::type_identity_t<T>& defaultValue = {}) {
        return TryGet(jsonObject, &TryCastFrom<T>, key, value, defaultValue);
    }

    // As Hash::Set.
    static void Set(const HashPtr& jsonObject, std::string_view key, Value value);
    template<class T, class F> static void Set(const HashPtr& jsonObject, F&& format, std::string_view key, const T& value, Value defaultJsonValue = {}) {
        Value json;
        Set(jsonObject, key, format(value, json) ? std::move(json) : std::move(defaultJsonValue));
    }
};

} // namespace Korvastel::Json
