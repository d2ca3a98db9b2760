#pragma once
// JSON from whatever names its fields (see engine/core/Fields.h), from lists of it, and from maps with texts
// as keys.
#include <map>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/core/Fields.h"

namespace MirelUtils {

class JsonConvert {
 public:
  enum class Formatting { None, Indented };
  // Both renaming ones do the same: AppName is "app_name" in the JSON.
  enum class Settings { None, CodeToJson, JsonToCode };

  template <class T>
  static std::string SerializeObject(const T& value, Formatting formatting = Formatting::None,
                                     Settings settings = Settings::None) {
    return Write(const_cast<T*>(&value), ShapeOf<T>::Get().type, formatting, settings);
  }
  // Fields that the text doesn't name, or names as null, keep their defaults. Throws std::exception with the
  // reason when the text is no JSON or doesn't fit.
  template <class T>
  static T DeserializeObject(std::string_view text, Settings settings = Settings::None) {
    T value{};
    Read(text, &value, ShapeOf<T>::Get(), settings);
    return value;
  }

 private:
  struct Shape {
    engine::FieldType type;
    void (*addKey)(void* map, const std::string& key) = nullptr;  // maps only
  };
  template <class T>
  struct ShapeOf {
    static Shape Get() { return {engine::detail::FieldTypeOf<T>()}; }
  };
  template <class V>
  struct ShapeOf<std::map<std::string, V>> {
    using Map = std::map<std::string, V>;
    static Shape Get() {
      Shape shape{{engine::FieldKind::kRecord},
                  [](void* map, const std::string& key) { (*static_cast<Map*>(map))[key]; }};
      shape.type.fields = [](void* map, engine::FieldVisitor& f) {
        for (auto& [key, value] : *static_cast<Map*>(map)) f(key.c_str(), value);
      };
      return shape;
    }
  };
  template <class T>
  static inline const Shape kShape = ShapeOf<T>::Get();

  static std::string Write(void* value, const engine::FieldType& type, Formatting formatting,
                           Settings settings);
  static void Read(std::string_view text, void* value, const Shape& shape, Settings settings);
};

class JsonConvertStringExtensions {
 public:
  static std::string PascalToUnderscoreCase(std::string_view words);       // "userId" gives "user_id"
  static std::string UnderscoreWordsToPascalCase(std::string_view words);  // "user_id" gives "UserId"
  static std::string SingleWordToPascalCase(std::string_view word);
};

}  // namespace MirelUtils
