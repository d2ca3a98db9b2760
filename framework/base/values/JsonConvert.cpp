#include "framework/base/values/JsonConvert.h"

#include <unicode/uchar.h>

#include <charconv>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;
using Json = nlohmann::ordered_json;

namespace MirelUtils {

namespace {

// Calls `use` with the field as what it is; false for what isn't a number.
template <class F>
bool WithNumber(void* field, const FieldType& type, F use) {
  switch (type.kind) {
    case FieldKind::kInt8:
      return use(*static_cast<int8_t*>(field)), true;
    case FieldKind::kUInt8:
      return use(*static_cast<uint8_t*>(field)), true;
    case FieldKind::kInt16:
      return use(*static_cast<int16_t*>(field)), true;
    case FieldKind::kUInt16:
      return use(*static_cast<uint16_t*>(field)), true;
    case FieldKind::kInt32:
      return use(*static_cast<int32_t*>(field)), true;
    case FieldKind::kUInt32:
      return use(*static_cast<uint32_t*>(field)), true;
    case FieldKind::kInt64:
      return use(*static_cast<int64_t*>(field)), true;
    case FieldKind::kUInt64:
      return use(*static_cast<uint64_t*>(field)), true;
    case FieldKind::kFloat:
      return use(*static_cast<float*>(field)), true;
    case FieldKind::kDouble:
      return use(*static_cast<double*>(field)), true;
    default:
      return false;
  }
}

FieldType NumberOfEnum(const FieldType& type) {
  return {type.size == 1   ? FieldKind::kInt8
          : type.size == 2 ? FieldKind::kInt16
          : type.size == 4 ? FieldKind::kInt32
                           : FieldKind::kInt64};
}

// Keeps the digits that a float is written with: 0.1, not 0.10000000149.
double Exact(float value) {
  char text[32];
  double exact = value;
  std::from_chars(text, std::to_chars(text, text + sizeof(text), value).ptr, exact);
  return exact;
}

class Converter : public FieldVisitor {
 public:
  Converter(Json& json, bool renames) : json_(json), renames_(renames) {}

 protected:
  std::string KeyOf(const char* name) const {
    return renames_ ? JsonConvertStringExtensions::PascalToUnderscoreCase(name) : name;
  }
  [[noreturn]] static void Refuse(const char* name) {
    throw std::invalid_argument(Format("\"{0}\" has no form in JSON.", name));
  }
  Json& json_;
  bool renames_;
};

class Writer : public Converter {
 public:
  using Converter::Converter;
  void Visit(const char* name, void* field, const FieldType& type) override {
    json_[KeyOf(name)] = Convert(name, field, type);
  }
  Json Convert(const char* name, void* field, const FieldType& type) {
    Json out;
    if (type.kind == FieldKind::kBool) return *static_cast<bool*>(field);
    if (type.kind == FieldKind::kString) return *static_cast<std::string*>(field);
    if (type.kind == FieldKind::kEnum) return Convert(name, field, NumberOfEnum(type));
    if (type.kind == FieldKind::kFloat) return Exact(*static_cast<float*>(field));
    if (WithNumber(field, type, [&](auto number) { out = number; })) return out;
    if (type.kind == FieldKind::kList) {
      out = Json::array();
      for (size_t i = 0; i < type.count(field); ++i)
        out.push_back(Convert(name, type.at(field, i), *type.element));
    } else if (type.kind == FieldKind::kRecord) {
      out = Json::object();
      Writer members(out, renames_);
      type.fields(field, members);
    } else {
      Refuse(name);
    }
    return out;
  }
};

class Reader : public Converter {
 public:
  using Converter::Converter;
  void Visit(const char* name, void* field, const FieldType& type) override {
    auto found = json_.find(name);  // the keys of maps are never renamed back
    if (found == json_.end()) found = json_.find(KeyOf(name));
    if (found != json_.end()) Convert(name, *found, field, type);
  }
  void Convert(const char* name, Json& json, void* field, const FieldType& type) {
    auto readNumber = [&](auto& number) {
      using Number = std::remove_reference_t<decltype(number)>;
      if (!Fits<Number>(json)) throw std::out_of_range(Format("\"{0}\" can't hold {1}.", name, json.dump()));
      number = json.get<Number>();
    };
    if (json.is_null()) return;
    if (type.kind == FieldKind::kBool) {
      *static_cast<bool*>(field) = json.get<bool>();
    } else if (type.kind == FieldKind::kString) {
      *static_cast<std::string*>(field) = json.get<std::string>();
    } else if (type.kind == FieldKind::kEnum) {
      Convert(name, json, field, NumberOfEnum(type));
    } else if (type.kind == FieldKind::kList) {
      if (!json.is_array()) throw std::invalid_argument(Format("\"{0}\" should be a list.", name));
      type.resize(field, json.size());
      for (size_t i = 0; i < json.size(); ++i) Convert(name, json[i], type.at(field, i), *type.element);
    } else if (type.kind == FieldKind::kRecord) {
      if (!json.is_object()) throw std::invalid_argument(Format("\"{0}\" should have members.", name));
      Reader members(json, renames_);
      type.fields(field, members);
    } else if (!WithNumber(field, type, readNumber)) {
      Refuse(name);
    }
  }

 private:
  template <class Number>
  static bool Fits(const Json& json) {
    if constexpr (std::is_floating_point_v<Number>)
      return json.is_number();
    else if (json.is_number_unsigned())
      return std::in_range<Number>(json.get<uint64_t>());
    else
      return json.is_number_integer() && std::in_range<Number>(json.get<int64_t>());
  }
};

}  // namespace

std::string JsonConvert::Write(void* value, const FieldType& type, Formatting formatting, Settings settings) {
  Json none;
  Json json = Writer(none, settings != Settings::None).Convert("JSON", value, type);
  // One broken character must not keep everything else from being written.
  return json.dump(formatting == Formatting::Indented ? 2 : -1, ' ', false, Json::error_handler_t::replace);
}

// Reading and writing call themselves for each level.
static Json Parse(std::string_view text) {
  constexpr int kDeepest = 100;
  return Json::parse(text, [](int depth, Json::parse_event_t, Json&) {
    if (depth > kDeepest) throw std::invalid_argument("The JSON is nested too deeply.");
    return true;
  });
}

void JsonConvert::Read(std::string_view text, void* value, const Shape& shape, Settings settings) {
  Json json = Parse(text);
  if (json.is_null()) throw std::invalid_argument("There is nothing in the JSON.");
  if (shape.addKey && json.is_object())
    for (const auto& [key, member] : json.items()) shape.addKey(value, key);
  Reader(json, settings != Settings::None).Convert("JSON", json, value, shape.type);
}

std::string JsonConvertStringExtensions::PascalToUnderscoreCase(std::string_view words) {
  std::u32string out;
  for (char32_t c : Utf32(words)) {
    if (!out.empty() && u_isupper(static_cast<UChar32>(c))) out += U'_';
    out += static_cast<char32_t>(u_tolower(static_cast<UChar32>(c)));
  }
  return Utf8(out);
}

std::string JsonConvertStringExtensions::UnderscoreWordsToPascalCase(std::string_view words) {
  std::string out;
  for (const std::string& word : Split(words, '_'))
    if (!word.empty()) out += SingleWordToPascalCase(word);
  return out;
}

std::string JsonConvertStringExtensions::SingleWordToPascalCase(std::string_view word) {
  std::u32string out = Utf32(word);
  out.at(0) = static_cast<char32_t>(u_toupper(static_cast<UChar32>(out.at(0))));
  return Utf8(out);
}

}  // namespace MirelUtils
