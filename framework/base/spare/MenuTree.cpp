/*
 * Walks and builds the menu tree by slash-separated paths, matching names exactly. Find yields
 * none once a step is missing, while FindOrCreate adds the missing nodes and links them to their
 * parents, which Path() later climbs.
 */
#include "framework/base/spare/MenuTree.h"

#include "engine/core/Text.h"

using namespace engine;

namespace MirelCore::Menu {

Node* Node::GetChild(const std::string& name) const {
  for (const auto& child : Children)
    if (child->Name == name) return child.get();
  return nullptr;
}

Node* Node::Find(Node* node, const std::string& path) {
  if (!node || path.empty()) return node;
  for (const std::string& name : Split(path, '/'))
    if (node) node = node->GetChild(name);
  return node;
}

Node* Node::FindOrCreate(Node* node, const std::string& path) {
  if (!node || path.empty()) return node;
  for (const std::string& name : Split(path, '/')) {
    Node* child = node->GetChild(name);
    if (!child) {
      child = node->Children.emplace_back(std::make_unique<Node>()).get();
      child->Name = name;
      child->Parent = node;
    }
    node = child;
  }
  return node;
}

// The root's name is left out: Bake under Tools under the root gives "Tools/Bake".
std::string Node::Path() const {
  if (!Parent) return {};
  return Parent->Parent ? Parent->Path() + "/" + Name : Name;
}

}  // namespace MirelCore::Menu
