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
  auto index = static_cast<size_t>(prefabIndex);
  float scale = index < customScaleArray.size() ? customScaleArray[index] : customScale;
  return {scale, useCustomYScale ? customYScale : scale, scale};
}

// --- Writing

static std::string ToText(float value) {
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

template <class T>
static void Write(pugi::xml_node into, const char* name, const T& value) {
  into.append_child(name).text().set(ToText(value).c_str());
}
static void Write(pugi::xml_node into, const char* name, const Vector3& value) {
  pugi::xml_node node = into.append_child(name);
  Write(node, "x", value.x);
  Write(node, "y", value.y);
  Write(node, "z", value.z);
}
static void Write(pugi::xml_node into, const char* name, const Quaternion& value) {
  pugi::xml_node node = into.append_child(name);
  Write(node, "x", value.x);
  Write(node, "y", value.y);
  Write(node, "z", value.z);
  Write(node, "w", value.w);
  Write(node, "eulerAngles", value.EulerAngles());
}
template <class T>
static void WriteAll(pugi::xml_node into, const char* name, const char* each, const std::vector<T>& values) {
  pugi::xml_node node = into.append_child(name);
  for (const T& value : values) Write(node, each, value);
}

static void Write(pugi::xml_node into, const char* name, const QVItemConfig& item) {
  pugi::xml_node node = into.append_child(name);
  WriteAll(node, "PrefabName", "string", item.prefabName);
  Write(node, "PrefabIndex", item.prefabIndex);
  Write(node, "UseCustomScale", item.useCustomScale);
  Write(node, "CustomScale", item.customScale);
  WriteAll(node, "CustomScaleArray", "float", item.customScaleArray);
  Write(node, "UseCustomYScale", item.useCustomYScale);
  Write(node, "CustomYScale", item.customYScale);
  Write(node, "Position", item.position);
  Write(node, "Rotation", item.rotation);
}

std::string WorldSaveContainer::ToText() const {
  pugi::xml_document document;
  pugi::xml_node declaration = document.append_child(pugi::node_declaration);
  declaration.append_attribute("version") = "1.0";
  declaration.append_attribute("encoding") = "utf-8";
  pugi::xml_node root = document.append_child("WorldSaveContainer");
  root.append_attribute("xmlns:xsi") = "http://www.w3.org/2001/XMLSchema-instance";
  root.append_attribute("xmlns:xsd") = "http://www.w3.org/2001/XMLSchema";
  WriteAll(root, "ItemConfigs", "ItemConfig", itemConfigs);
  Write(root, "CarPosition", carPosition);
  Write(root, "CarRotation", carRotation);
  std::ostringstream text;
  document.save(text, "  ", pugi::format_default | pugi::format_write_bom, pugi::encoding_utf8);
  std::string written = text.str();
  written.erase(written.find_last_not_of('\n') + 1);
  return written;
}

// --- Reading: what is missing keeps its start value

static void Read(pugi::xml_node from, float& value) {
  double number;
  if (!from) return;
  if (!ParseFloat(from.child_value(), number) || !std::isfinite(number))
    throw std::runtime_error(std::string(from.name()) + " isn't a number");
  value = static_cast<float>(number);
}
static void Read(pugi::xml_node from, int& value) {
  if (from) value = from.text().as_int(-1);
}
static void Read(pugi::xml_node from, bool& value) {
  if (from) value = from.text().as_bool();
}
static void Read(pugi::xml_node from, std::string& value) { value = from.child_value(); }
static void Read(pugi::xml_node from, Vector3& value) {
  Read(from.child("x"), value.x);
  Read(from.child("y"), value.y);
  Read(from.child("z"), value.z);
}
static void Read(pugi::xml_node from, Quaternion& value) {
  Read(from.child("x"), value.x);
  Read(from.child("y"), value.y);
  Read(from.child("z"), value.z);
  Read(from.child("w"), value.w);
  Vector3 angles;
  Read(from.child("eulerAngles"), angles);
  if (from.child("eulerAngles")) value = Quaternion::Euler(angles);
}
static void Read(pugi::xml_node from, QVItemConfig& item);
template <class T>
static void ReadAll(pugi::xml_node from, const char* each, std::vector<T>& values) {
  for (pugi::xml_node node : from.children(each)) Read(node, values.emplace_back());
}
static void Read(pugi::xml_node from, QVItemConfig& item) {
  ReadAll(from.child("PrefabName"), "string", item.prefabName);
  Read(from.child("PrefabIndex"), item.prefabIndex);
  Read(from.child("UseCustomScale"), item.useCustomScale);
  Read(from.child("CustomScale"), item.customScale);
  ReadAll(from.child("CustomScaleArray"), "float", item.customScaleArray);
  Read(from.child("UseCustomYScale"), item.useCustomYScale);
  Read(from.child("CustomYScale"), item.customYScale);
  Read(from.child("Position"), item.position);
  Read(from.child("Rotation"), item.rotation);
}

WorldSaveContainer WorldSaveContainer::FromText(std::string_view text) {
  pugi::xml_document document;
  pugi::xml_parse_result parsed = document.load_buffer(text.data(), text.size());
  if (!parsed) throw std::runtime_error(parsed.description());
  pugi::xml_node root = document.child("WorldSaveContainer");
  if (!root) throw std::runtime_error("it holds no world");
  WorldSaveContainer world;
  ReadAll(root.child("ItemConfigs"), "ItemConfig", world.itemConfigs);
  Read(root.child("CarPosition"), world.carPosition);
  Read(root.child("CarRotation"), world.carRotation);
  return world;
}

}  // namespace Drivlo
