#pragma once
#include <yaml-cpp/yaml.h>

#include <vector>

namespace author {

// What a list holds; a single value stands for a list of one, nothing for an empty one.
inline std::vector<YAML::Node> Items(const YAML::Node& node) {
  std::vector<YAML::Node> items;
  if (!node.IsSequence() && !node.IsNull()) items.push_back(node);
  if (node.IsSequence())
    for (const YAML::Node& item : node) items.push_back(item);
  return items;
}

}  // namespace author
