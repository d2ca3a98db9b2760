#pragma once
// The classes that content can name, and which per-frame hooks each of them has.
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class Asset;
class Component;

enum Hook : uint8_t { kHookFrame = 1, kHookLateFrame = 2, kHookStep = 4, kHookGui = 8 };

struct Type {
  const std::type_info* info;
  Object* (*make)();       // none for abstract classes
  void* (*cast)(Object*);  // to this class or interface, or null
  uint8_t hooks;           // the hooks that the class overrides; the others cost nothing
  bool component;
  const char* name = nullptr;  // "Hushwick.Ghost"; none until it is added to Types
  int order = 0;               // components of a lower order get their hooks earlier in each phase
};

namespace detail {
template <class T>
constexpr uint8_t HooksOf() {
  if constexpr (std::is_base_of_v<Component, T>) {
    uint8_t hooks = 0;
    if (!std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>) hooks |= kHookFrame;
    if (!std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>) hooks |= kHookLateFrame;
    if (!std::is_same_v<decltype(&T::OnStep), void (Component::*)()>) hooks |= kHookStep;
    if (!std::is_same_v<decltype(&T::OnGui), void (Component::*)()>) hooks |= kHookGui;
    return hooks;
  } else {
    return 0;
  }
}
template <class T>
Object* Make() {
  return new T;
}
template <class T>
void* Cast(Object* object) {
  return dynamic_cast<T*>(object);
}
template <class T>
constexpr auto Maker() -> Object* (*)() {
  if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
    return &Make<T>;
  else
    return nullptr;
}
template <class T>
inline Type type{&typeid(T), Maker<T>(), &Cast<T>, HooksOf<T>(), std::is_base_of_v<Component, T>};
}  // namespace detail

template <class T>
Type& TypeOf() {
  return detail::type<T>;
}

// Each folder lists its classes in a Types.cpp of its own, which every program gets that uses the folder:
//   TYPES { Types::Add<Ghost, Lamp, Door>(); }
// Content knows a class as it is called here, Hushwick::Ghost as "Hushwick.Ghost"; those of the engine have
// no prefix. Where content has another name for it: Types::Add<Popup>("Wildmere.AnimalPopup").
class Types {
 public:
  template <class... T>
  static void Add() {
    (Add(TypeOf<T>()), ...);
  }
  template <class T>
  static void Add(const char* name) {
    Add(TypeOf<T>(), name);
  }
  static const Type* Find(std::string_view name);  // by full name, or by its last word when that is unique
  static const Type* Find(const std::type_info& info);
  static const std::vector<const Type*>& All();
  static void AddFolders();  // runs the lists of all folders; a second time does nothing

 private:
  static void Add(Type& type);
  static void Add(Type& type, const char* name);
};

struct FolderTypes {
  FolderTypes(const char* file, void (*add)());
};

#define TYPES                                                              \
  static void AddFolderTypes();                                            \
  static const engine::FolderTypes folderTypes(__FILE__, &AddFolderTypes); \
  static void AddFolderTypes()

// "Ghost" for Hushwick.Ghost: for logs and names.
std::string ClassName(const std::type_info& info);

}  // namespace engine
