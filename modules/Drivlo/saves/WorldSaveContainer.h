#pragma once
// The child's world as an XML file: what was taken from the shelf, and where it and the car stand.
#include <istream>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVHoming;

struct QVItemConfig {
  std::vector<std::string> prefabName;  // the variants of its shelf slot
  int prefabIndex = 0;                  // the one that it is
  bool useCustomScale = false, useCustomYScale = false;
  float customScale = 1, customYScale = 1;
  std::vector<float> customScaleArray;  // a scale a variant
  engine::Vector3 position;
  engine::Quaternion rotation;

  bool IsValid() const { return prefabIndex >= 0 && static_cast<size_t>(prefabIndex) < prefabName.size(); }
  const std::string& Name() const { return prefabName.at(static_cast<size_t>(prefabIndex)); }
  engine::Vector3 Scale() const;
};

// On each object that belongs into the file.
class QVItemConfigHolder final : public engine::Component {
 public:
  QVItemConfig itemConfig;
  engine::Ref<QVHoming> homing;  // where it is written to stand
};

struct WorldSaveContainer {
  std::vector<QVItemConfig> itemConfigs;
  engine::Vector3 carPosition;
  engine::Quaternion carRotation;

  // The world around the active editor.
  void SaveWorld(const std::string& path);
  // Builds what was saved last, beside what is there. False when there is nothing that can be read.
  static bool LoadWorld(const std::string& path);
  static bool LoadWorld(std::istream& stream);
  void Build() const;

  std::string ToText() const;
  // Throws std::runtime_error when the text is no such world, or is damaged anywhere.
  static WorldSaveContainer FromText(std::string_view text);

 private:
  void SerializeItemConfigs();
  void SerializeCarData();
  void UnSerializeItemConfigs() const;
  void UnSerializeCarData() const;
};

}  // namespace Drivlo
