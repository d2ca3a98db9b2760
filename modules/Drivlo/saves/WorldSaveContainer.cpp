/*
 * Turns a world into XML text and back. The Exchange templates name each element once, and Writer
 * and Reader both run through them, so the two directions can't drift apart. Each calls itself for
 * nested values: an item leads to its vectors, and these to single numbers. Element names are the
 * file format, so renaming one makes Reader pass over it in worlds saved before.
 */
#include "modules/Drivlo/saves/WorldSaveContainer.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace Drivlo {

Vector3 QVItemConfig::Scale() const {
  if (!useCustomScale) return {1, 1, 1};
  // A negative index becomes a huge one here, so it falls back to customScale like an index past
  // the end. With scales {1, 2}, index 1 gives 2 and index 5 gives customScale.
  auto index = static_cast<size_t>(prefabIndex);
  float scale = index < customScaleArray.size() ? customScaleArray[index] : customScale;
  return {scale, useCustomYScale ? customYScale : scale, scale};
}

// --- What the file holds, in its order: for writing and for reading

template <class File, class Vector>
static void ExchangeVector(File& f, Vector& value) {
  f("x", value.x), f("y", value.y), f("z", value.z);
}
template <class File, class Item>
static void ExchangeItem(File& f, Item& item) {
  f("PrefabName", "string", item.prefabName);
  f("PrefabIndex", item.prefabIndex), f("UseCustomScale", item.useCustomScale),
      f("CustomScale", item.customScale);
  f("CustomScaleArray", "float", item.customScaleArray);
  f("UseCustomYScale", item.useCustomYScale), f("CustomYScale", item.customYScale),
      f("Position", item.position), f("Rotation", item.rotation);
}
template <class File, class World>
static void ExchangeWorld(File& f, World& world) {
  f("ItemConfigs", "ItemConfig", world.itemConfigs);
  f("CarPosition", world.carPosition), f("CarRotation", world.carRotation);
}

// --- Writing

static std::string ToText(float value) {
  // Seven digits keep the text short, and nine are used when seven don't read back as the same
  // float: 0.1 stays 0.1, but a third needs 0.333333343. An exponent is written with a capital, as
  // in 1E-05.
  for (int digits : {7, 9}) {
    char text[32];
    std::string written(
        text, std::to_chars(text, text + sizeof(text), value, std::chars_format::general, digits).ptr);
    float back = 0;
    std::from_chars(written.data(), written.data() + written.size(), back);
    if (back != value && digits == 7) continue;
    std::replace(written.begin(), written.end(), 'e', 'E');
    return written;
  }
  return "0";
}
static std::string ToText(int value) { return std::to_string(value); }
static std::string ToText(bool value) { return value ? "true" : "false"; }
static const std::string& ToText(const std::string& value) { return value; }

namespace {
// Stands on one element; each call adds a child and fills it with a Writer of its own. An empty
// list still leaves its empty element.
struct Writer {
  pugi::xml_node node;
  template <class T>
  void operator()(const char* name, const T& value) {
    Writer{node.append_child(name)}.Put(value);
  }
  template <class T>
  void operator()(const char* name, const char* each, const std::vector<T>& values) {
    Writer all{node.append_child(name)};
    for (const T& value : values) all(each, value);
  }

 private:
  template <class T>
  void Put(const T& value) {
    node.text().set(ToText(value).c_str());
  }
  void Put(const Vector3& value) { ExchangeVector(*this, value); }
  void Put(const Quaternion& value) {
    ExchangeVector(*this, value);
    (*this)("w", value.w);
    (*this)("eulerAngles", value.EulerAngles());
  }
  void Put(const QVItemConfig& item) { ExchangeItem(*this, item); }
};
}  // namespace

std::string WorldSaveContainer::ToText() const {
  pugi::xml_document document;
  pugi::xml_node declaration = document.append_child(pugi::node_declaration);
  declaration.append_attribute("version") = "1.0";
  declaration.append_attribute("encoding") = "utf-8";
  pugi::xml_node root = document.append_child("WorldSaveContainer");
  root.append_attribute("xmlns:xsi") = "http://www.w3.org/2001/XMLSchema-instance";
  root.append_attribute("xmlns:xsd") = "http://www.w3.org/2001/XMLSchema";
  Writer writer{root};
  ExchangeWorld(writer, *this);
  std::ostringstream text;
  document.save(text, "  ", pugi::format_default | pugi::format_write_bom, pugi::encoding_utf8);
  std::string written = text.str();
  // Drops the line break that pugixml puts after the root.
  written.erase(written.find_last_not_of('\n') + 1);
  return written;
}

// --- Reading: what is missing keeps its start value

namespace {
// Finds children by name, so their order doesn't matter here. List entries are appended, which
// relies on the list being empty at first.
struct Reader {
  pugi::xml_node node;
  template <class T>
  void operator()(const char* name, T& value) {
    if (pugi::xml_node child = node.child(name)) Reader{child}.Take(value);
  }
  template <class T>
  void operator()(const char* name, const char* each, std::vector<T>& values) {
    for (pugi::xml_node child : node.child(name).children(each)) Reader{child}.Take(values.emplace_back());
  }

 private:
  void Take(float& value) {
    double number;
    // Throwing here ends the whole read, so one bad number never leaves a half-filled world with
    // the caller.
    if (!ParseFloat(node.child_value(), number) || !std::isfinite(number))
      throw std::runtime_error(std::string(node.name()) + " isn't a number");
    value = static_cast<float>(number);
  }
  // An empty element gives -1, which for the prefab index makes IsValid false; an absent one keeps
  // 0.
  void Take(int& value) { value = node.text().as_int(-1); }
  void Take(bool& value) { value = node.text().as_bool(); }
  void Take(std::string& value) { value = node.child_value(); }
  void Take(Vector3& value) { ExchangeVector(*this, value); }
  void Take(Quaternion& value) {
    ExchangeVector(*this, value);
    (*this)("w", value.w);
    Vector3 angles;
    (*this)("eulerAngles", angles);
    // The angles win over x, y, z and w, which count only in a file without eulerAngles.
    if (node.child("eulerAngles")) value = Quaternion::Euler(angles);
  }
  void Take(QVItemConfig& item) { ExchangeItem(*this, item); }
};
}  // namespace

WorldSaveContainer WorldSaveContainer::FromText(std::string_view text) {
  pugi::xml_document document;
  pugi::xml_parse_result parsed = document.load_buffer(text.data(), text.size());
  if (!parsed) throw std::runtime_error(parsed.description());
  pugi::xml_node root = document.child("WorldSaveContainer");
  if (!root) throw std::runtime_error("it holds no world");
  WorldSaveContainer world;
  Reader reader{root};
  ExchangeWorld(reader, world);
  return world;
}

}  // namespace Drivlo
