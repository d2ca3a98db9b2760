/*
 * Keeps all values in one JSON object in memory, on which the getters and setters work; only
 * Open() and Save() go to the disk. Open() comes first, as it throws away what is in memory.
 * Before it, Save() has no file, writes nothing and gives true. The changed flag tells Save()
 * whether there is anything to write.
 */
#include "engine/device/Preferences.h"

#include <bit>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/core/Text.h"
#include "engine/device/SavedFile.h"

namespace engine {

namespace {

// A JSON object, so that people can read and mend it: whole numbers are ints, others floats. What JSON can't
// hold stands in an object: {"bits": 2143289344} for a float that is no number, {"bytes": "ÿ"} for text that
// isn't UTF-8, a character a byte.
using Json = nlohmann::json;

Json values = Json::object();
std::optional<SavedFile> file;
bool changed = false, refused = false;

const Json* Find(const std::string& key) {
  auto found = values.find(key);
  return found == values.end() ? nullptr : &*found;
}

void Store(const std::string& key, Json value) {
  Json& stored = values[key];
  // In this library 1 equals 1.0, so the types are compared too: otherwise SetFloat() with 1 would
  // leave an int there, and GetFloat() would give its fallback. A new key begins as null and so
  // differs from what the setters bring.
  if (stored.type() == value.type() && stored == value) return;
  stored = std::move(value);
  changed = true;
}

// dump() throws a type_error for text that isn't UTF-8, and that is the whole test.
bool IsUtf8(const std::string& text) {
  try {
    (void)Json(text).dump();
    return true;
  } catch (const Json::type_error&) {
    return false;
  }
}

// Replaces values only when the text is a whole object. A throw tells SavedFile to put the file
// aside and try the backup.
void Parse(std::string_view text) {
  Json read = Json::parse(text);
  if (!read.is_object()) throw std::runtime_error("it holds no preferences");
  values = std::move(read);
}

}  // namespace

int Preferences::GetInt(const std::string& key, int fallback) {
  const Json* value = Find(key);
  return value && value->is_number_integer() ? value->get<int>() : fallback;
}

float Preferences::GetFloat(const std::string& key, float fallback) {
  const Json* value = Find(key);
  if (!value) return fallback;
  if (value->is_number_float()) return value->get<float>();
  if (value->is_object() && value->contains("bits") && value->at("bits").is_number_unsigned())
    return std::bit_cast<float>(value->at("bits").get<uint32_t>());
  return fallback;
}

std::string Preferences::GetString(const std::string& key, const std::string& fallback) {
  const Json* value = Find(key);
  if (!value) return fallback;
  if (value->is_string()) return value->get<std::string>();
  if (!value->is_object() || !value->contains("bytes") || !value->at("bytes").is_string()) return fallback;
  std::string bytes;
  for (char32_t c : Utf32(value->at("bytes").get<std::string>())) bytes += static_cast<char>(c);
  return bytes;
}

void Preferences::SetInt(const std::string& key, int value) { Store(key, value); }

void Preferences::SetFloat(const std::string& key, float value) {
  if (std::isfinite(value))
    Store(key, value);
  else
    Store(key, {{"bits", std::bit_cast<uint32_t>(value)}});
}

void Preferences::SetString(const std::string& key, const std::string& value) {
  if (IsUtf8(value)) return Store(key, value);
  std::u32string characters;
  // A char may be signed: without the cast, byte 0xFF would become a huge code instead of U+00FF.
  for (char c : value) characters += static_cast<uint8_t>(c);
  Store(key, {{"bytes", Utf8(characters)}});
}

bool Preferences::Has(const std::string& key) { return Find(key) != nullptr; }

void Preferences::Delete(const std::string& key) {
  if (values.erase(key) > 0) changed = true;
}

void Preferences::DeleteAll() {
  changed = changed || !values.empty();
  values = Json::object();
}

bool Preferences::Save() {
  if (!changed || !file) return true;
  // After a failure changed stays true, so the next call tries again. Keys aren't tested for
  // UTF-8, and "replace" keeps dump() from throwing on them.
  changed = refused = !file->Write(values.dump(2, ' ', false, Json::error_handler_t::replace));
  return !changed;
}
bool Preferences::WasRefused() { return refused; }

void Preferences::Open(const std::string& path) {
  file.emplace(path, SavedForm::kText, FileAccess::kOwnerOnly);
  values = Json::object();
  changed = refused = false;
  file->Read(&Parse);
}

}  // namespace engine
