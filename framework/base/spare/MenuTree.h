#pragma once
// Menus of authors' tools: what code declares for them, and the tree that is made of it.
//   ItemAttribute bake{{.Path = "Tools/Bake", .Sort = Sort::Above}, std::string(Key::Ctrl) + "b"};
//   Node::FindOrCreate(menu, bake.Path)->HotKey = bake.HotKey;
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Type.h"

namespace MirelCore::Menu {

enum Sort : int { Default = 0, Above = -1, Below = 1 };  // other numbers go, too

struct Key {
  static constexpr const char *Alt = "&", *Option = "&", *Command = "%", *Ctrl = "%", *Shift = "#";
};

struct MenuAttribute {
  const engine::Type* Context = nullptr;
  std::string Path;
  int Sort = 0;
};
struct CreateAssetAttribute : MenuAttribute {
  std::string AssetName;
};
struct FolderAttribute : MenuAttribute {};
struct ItemAttribute : MenuAttribute {
  std::string HotKey;
};
struct SeparatorAttribute : MenuAttribute {};
struct ValidationAttribute : MenuAttribute {};

struct Node {
  std::string Name;
  Node* Parent = nullptr;
  std::vector<std::unique_ptr<Node>> Children;
  std::string AssetName, HotKey;
  const engine::Type* AssetType = nullptr;
  engine::Action ItemMethod;
  engine::Delegate<bool()> ValidationMethod;
  int Separator = 0, Sort = 0;

  // Down from the node along "Tools/Bake"; the node itself without a path. None where there is no such child.
  static Node* Find(Node* node, const std::string& path);
  static Node* FindOrCreate(Node* node, const std::string& path);
  std::string Path() const;  // without the root
  std::string PathWithHotKey() const { return HotKey.empty() ? Path() : Path() + " " + HotKey; }

 private:
  Node* GetChild(const std::string& name) const;
};

}  // namespace MirelCore::Menu
