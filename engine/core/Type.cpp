/*
 * Keeps the registry of classes that content can name, and finds them by name or by type_info.
 * Static FolderTypes objects only note one function per folder; AddFolders runs these later, and
 * each Add enters its type in TheRegistry(). A type can be found only after that. The indexes by
 * name hold views of Type::name, so that text has to live as long as the registry.
 */
#include "engine/core/Type.h"

#include <cxxabi.h>

#include <cstdlib>
#include <cstring>
#include <deque>
#include <map>
#include <string>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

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

// "Hushwick::Ghost"
std::string WrittenName(const std::type_info& info) {
  int status = 0;
  char* text = abi::__cxa_demangle(info.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? text : info.name();
  std::free(text);
  return name;
}

std::string NameInContent(const std::type_info& info) {
  std::string name = Replace(WrittenName(info), "::", ".");
  constexpr std::string_view kEngine = "engine.";
  return name.starts_with(kEngine) ? name.substr(kEngine.size()) : name;
}
}  // namespace

std::string ClassName(const std::type_info& info) {
  std::string name = WrittenName(info);
  size_t last = name.rfind("::");
  return last == std::string::npos ? name : name.substr(last + 2);
}

void Types::Add(Type& type) {
  // A deque leaves its elements where they are as it grows. In a vector, short names would move
  // and the pointers to them would go stale.
  static std::deque<std::string>& names = *new std::deque<std::string>;  // the types keep pointers to them
  if (!type.name) Add(type, names.emplace_back(NameInContent(*type.info)).c_str());
}

void Types::Add(Type& type, const char* name) {
  Registry& r = TheRegistry();
  if (type.name) return;
  type.name = name;
  // On a clash the first class keeps the name; the second can still be found by its type_info.
  if (!r.byName.emplace(name, &type).second) Log::Error(std::string("Two classes are called ") + name + ".");
  const char* dot = std::strrchr(name, '.');
  auto [word, fresh] = r.byLastWord.emplace(dot ? dot + 1 : name, &type);
  // The null stays for good: a third class with the same last word finds the entry taken too, and
  // sets it to null again.
  if (!fresh) word->second = nullptr;
  r.byInfo.emplace(*type.info, &type);
  r.all.push_back(&type);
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

// Made at the first call, since FolderTypes objects in other files may be constructed before the
// statics of this one.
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
