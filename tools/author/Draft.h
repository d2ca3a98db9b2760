#pragma once
// An object tree on its way from the author's text to the packed content.
#include <yaml-cpp/yaml.h>

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "tools/author/Value.h"

namespace author {

struct ComponentDraft {
  int thing = 0;  // unique in its tree
  const engine::Type* type = nullptr;
  bool enabled = true;
  Value fields;
  std::vector<YAML::Node> authored;  // not in the fields yet
};

struct ObjectDraft {
  int thing = 0;
  std::string name;
  bool active = true;
  std::optional<int> layer;
  std::optional<std::string> tag;
  std::optional<engine::Vector3> position, scale;
  std::optional<engine::Quaternion> rotation;
  std::vector<ComponentDraft> components;
  std::vector<ObjectDraft> children;
};

struct Tree {
  std::vector<ObjectDraft> roots;
  int things = 0;  // how many numbers are taken
};

}  // namespace author
