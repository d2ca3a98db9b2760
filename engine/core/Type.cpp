#include "engine/core/Type.h"

#include <cstring>
#include <map>
#include <string>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Log.h"

namespace engine {

namespace {
struct Registry {
  std::vector<const Type*> all;
  std::unordered_map<std::string_view, const Type*> byName;
  std::unordered_map<std::string_view, const Type*> byLastWord;  // null when two classes share it
  std::unordered_map<std::type_index, const Type*> byInfo;
};
Registry& TheRegistry() {
  static Registry registry;
  return registry;
}
}  // namespace

Type& Types::Add(Type& type, const char* name) {
  Registry& r = TheRegistry();
  if (type.name) return type;
  type.name = name;
  if (!r.byName.emplace(name, &type).second) Log::Error(std::string("Two classes are called ") + name + ".");
  const char* dot = std::strrchr(name, '.');
  auto [word, fresh] = r.byLastWord.emplace(dot ? dot + 1 : name, &type);
  if (!fresh) word->second = nullptr;
  r.byInfo.emplace(*type.info, &type);
  r.all.push_back(&type);
  return type;
}

const Type* Types::Find(std::string_view name) {
  Registry& r = TheRegistry();
  if (auto found = r.byName.find(name); found != r.byName.end()) return found->second;
  auto found = r.byLastWord.find(name);
  return found == r.byLastWord.end() ? nullptr : found->second;
}

const Type* Types::Find(const std::type_info& info) {
  Registry& r = TheRegistry();
  auto found = r.byInfo.find(info);
  return found == r.byInfo.end() ? nullptr : found->second;
}

static std::map<std::string, void (*)()>& Folders() {
  static std::map<std::string, void (*)()> folders;
  return folders;
}

FolderTypes::FolderTypes(const char* file, void (*add)()) { Folders().emplace(file, add); }

// By name, so that the order doesn't hang on the linker.
void Types::AddFolders() {
  for (const auto& [file, add] : Folders()) add();
}

const std::vector<const Type*>& Types::All() { return TheRegistry().all; }

}  // namespace engine
