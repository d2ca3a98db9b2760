#pragma once
// One description of a class's stored fields serves loading, cloning, saving, checking and calls by name.
//
//   void Ghost::Fields(FieldVisitor& f) {
//     Actor::Fields(f);
//     f("m_Home", m_Home);
//     f("m_Speed", m_Speed);
//     f.Operation("HideAndDie", this, &Ghost::HideAndDie);
//   }
//
// A field may be a number, a bool, a string, an enumeration, a vector, colour or rectangle, a Ref to a scene
// object, component or asset, a std::vector of any of these, or a record: a struct with a Fields method. A
// record with a ReadText(std::string_view) method may also be written as one line of text, such as a curve's
// "ease 0 1 0.6".
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/EnumNames.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

class Asset;
class Component;
class Routine;
class SceneObject;

enum class FieldKind : uint8_t {
  kBool,
  kInt8,
  kUInt8,
  kInt16,
  kUInt16,
  kInt32,
  kUInt32,
  kInt64,
  kUInt64,
  kFloat,
  kDouble,
  kString,
  kEnum,
  kVector2,
  kVector3,
  kVector4,
  kQuaternion,
  kColor,
  kColor32,
  kRect,
  kMatrix,
  kReference,
  kList,
  kRecord,
};

// What a visitor needs to know of a field's type. One static record a type, shared by all fields of it.
struct FieldType {
  FieldKind kind;
  uint8_t size = 0;    // bytes of what is copied as it lies there; 0 for texts, references, lists and records
  uint8_t floats = 0;  // that lie in a row: 3 for a Vector3
  bool IsWhole() const { return size > 0 && floats == 0 && kind != FieldKind::kDouble; }
  std::span<const EnumName> (*enumNames)() = nullptr;
  // References.
  const std::type_info* target = nullptr;
  bool (*assign)(void* field, Object* target) = nullptr;  // false when the object is no such thing
  // Lists.
  const FieldType* element = nullptr;
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
  // Records.
  void (*fields)(void* record, FieldVisitor& visitor) = nullptr;
  void (*readText)(void* record,
                   std::string_view text) = nullptr;  // has a short form; throws std::invalid_argument
};

namespace detail {
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
};
template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {
  using Element = T;
};

template <class T>
bool AssignReference(void* field, Object* target) {
  T* cast = dynamic_cast<T*>(target);
  if (target && !cast) return false;
  *static_cast<Ref<T>*>(field) = Ref<T>(cast);
  return true;
}

template <class T>
const FieldType& FieldTypeOf();

template <class T>
constexpr FieldType DescribeType() {
  using K = FieldKind;
  if constexpr (std::is_same_v<T, bool>)
    return {K::kBool, sizeof(T)};
  else if constexpr (std::is_same_v<T, int8_t>)
    return {K::kInt8, sizeof(T)};
  else if constexpr (std::is_same_v<T, uint8_t>)
    return {K::kUInt8, sizeof(T)};
  else if constexpr (std::is_same_v<T, int16_t>)
    return {K::kInt16, sizeof(T)};
  else if constexpr (std::is_same_v<T, uint16_t>)
    return {K::kUInt16, sizeof(T)};
  else if constexpr (std::is_same_v<T, int32_t>)
    return {K::kInt32, sizeof(T)};
  else if constexpr (std::is_same_v<T, uint32_t>)
    return {K::kUInt32, sizeof(T)};
  else if constexpr (std::is_same_v<T, int64_t>)
    return {K::kInt64, sizeof(T)};
  else if constexpr (std::is_same_v<T, uint64_t>)
    return {K::kUInt64, sizeof(T)};
  else if constexpr (std::is_same_v<T, float>)
    return {K::kFloat, sizeof(T), 1};
  else if constexpr (std::is_same_v<T, double>)
    return {K::kDouble, sizeof(T)};
  else if constexpr (std::is_same_v<T, std::string>)
    return {K::kString};
  else if constexpr (std::is_same_v<T, Vector2>)
    return {K::kVector2, sizeof(T), 2};
  else if constexpr (std::is_same_v<T, Vector3>)
    return {K::kVector3, sizeof(T), 3};
  else if constexpr (std::is_same_v<T, Vector4>)
    return {K::kVector4, sizeof(T), 4};
  else if constexpr (std::is_same_v<T, Quaternion>)
    return {K::kQuaternion, sizeof(T), 4};
  else if constexpr (std::is_same_v<T, Color>)
    return {K::kColor, sizeof(T), 4};
  else if constexpr (std::is_same_v<T, Color32>)
    return {K::kColor32, sizeof(T)};
  else if constexpr (std::is_same_v<T, Rect>)
    return {K::kRect, sizeof(T), 4};
  else if constexpr (std::is_same_v<T, Matrix4>)
    return {K::kMatrix, sizeof(T), 16};
  else if constexpr (std::is_enum_v<T>) {
    FieldType type{K::kEnum, sizeof(T)};
    type.enumNames = &NamesOf<T>;
    return type;
  } else if constexpr (IsRef<T>::value) {
    using Target = typename IsRef<T>::Target;
    FieldType type{K::kReference};
    type.target = &typeid(Target);
    type.assign = &AssignReference<Target>;
    return type;
  } else if constexpr (IsVector<T>::value) {
    using Element = typename IsVector<T>::Element;
    static_assert(!std::is_same_v<Element, bool>, "use std::vector<uint8_t> for flags");
    FieldType type{K::kList};
    type.element = &FieldTypeOf<Element>();
    type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    type.resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); };
    type.at = [](void* list, size_t i) -> void* { return &(*static_cast<T*>(list))[i]; };
    return type;
  } else {
    FieldType type{K::kRecord};
    type.fields = [](void* record, FieldVisitor& f) { static_cast<T*>(record)->Fields(f); };
    if constexpr (requires(T & record, std::string_view text) { record.ReadText(text); })
      type.readText = [](void* record, std::string_view text) { static_cast<T*>(record)->ReadText(text); };
    return type;
  }
}

template <class T>
inline const FieldType fieldType = DescribeType<T>();
template <class T>
const FieldType& FieldTypeOf() {
  return fieldType<T>;
}
}  // namespace detail

// Bools, integers, enumerations and byte colours, whatever their size.
int64_t WholeIn(const void* field, const FieldType& type);
void PutWhole(void* field, const FieldType& type, int64_t value);

// An argument that content gives to an operation called by name.
struct Argument {
  enum class Kind : uint8_t { kNone, kNumber, kText, kObject } kind = Kind::kNone;
  double number = 0;
  std::string text;
  Ref<Object> object;
  Argument() = default;
  Argument(double n) : kind(Kind::kNumber), number(n) {}
  Argument(float n) : Argument(static_cast<double>(n)) {}
  Argument(int n) : Argument(static_cast<double>(n)) {}
  Argument(bool n) : Argument(n ? 1.0 : 0.0) {}
  Argument(std::string t) : kind(Kind::kText), text(std::move(t)) {}
  Argument(const char* t) : Argument(std::string(t)) {}
  Argument(Object* o) : kind(Kind::kObject), object(o) {}
};

namespace detail {
template <class P>
P FromArgument(const Argument& a) {
  using T = std::remove_cvref_t<P>;
  if constexpr (std::is_same_v<T, std::string>)
    return a.text;
  else if constexpr (std::is_same_v<T, Argument>)
    return a;
  else if constexpr (IsRef<T>::value)
    return T(dynamic_cast<typename IsRef<T>::Target*>(a.object.Get()));
  else if constexpr (std::is_pointer_v<T>)
    return dynamic_cast<T>(a.object.Get());
  else
    return static_cast<T>(a.number);
}
// Started on the component that has the operation, under the operation's name.
void StartNamedRoutine(Object* host, const char* name, Routine&& routine);
}  // namespace detail

class FieldVisitor {
 public:
  virtual ~FieldVisitor() = default;

  template <class T>
  void operator()(const char* name, T& field) {
    Visit(name, &field, detail::FieldTypeOf<T>());
  }
  // A field that content may still call by an older name.
  template <class T>
  void operator()(const char* name, const char* formerName, T& field) {
    Visit(name, &field, detail::FieldTypeOf<T>());
    VisitFormer(formerName, &field, detail::FieldTypeOf<T>());
  }

  // A method that content calls by name, with no argument or one. A method that returns a Routine is started.
  template <class T, class B, class R>
  void Operation(const char* name, T* self, R (B::*method)()) {
    Method stored;
    std::memcpy(stored.bytes, &method, sizeof(method));
    B* base = self;
    VisitOperation(name, base, self, stored,
                   [](void* target, Object* host, const char* name, const Method& m, const Argument&) {
                     R (B::*call)();
                     std::memcpy(&call, m.bytes, sizeof(call));
                     if constexpr (std::is_same_v<R, Routine>)
                       detail::StartNamedRoutine(host, name, (static_cast<B*>(target)->*call)());
                     else
                       (static_cast<B*>(target)->*call)();
                   });
  }
  template <class T, class B, class R, class P>
  void Operation(const char* name, T* self, R (B::*method)(P)) {
    Method stored;
    std::memcpy(stored.bytes, &method, sizeof(method));
    B* base = self;
    VisitOperation(name, base, self, stored,
                   [](void* target, Object* host, const char* name, const Method& m, const Argument& a) {
                     R (B::*call)(P);
                     std::memcpy(&call, m.bytes, sizeof(call));
                     if constexpr (std::is_same_v<R, Routine>)
                       detail::StartNamedRoutine(
                           host, name, (static_cast<B*>(target)->*call)(detail::FromArgument<P>(a)));
                     else
                       (static_cast<B*>(target)->*call)(detail::FromArgument<P>(a));
                   });
  }

  struct Method {
    alignas(void*) char bytes[2 * sizeof(void*)];
  };
  using Invoker = void (*)(void* target, Object* host, const char* name, const Method&, const Argument&);

  // What a visitor implements.
  virtual void Visit(const char* name, void* field, const FieldType& type) = 0;
  virtual void VisitFormer(const char* /*name*/, void* /*field*/, const FieldType&) {}
  virtual void VisitOperation(const char* /*name*/, void* /*target*/, Object* /*host*/, const Method&,
                              Invoker) {}
};

// Calls the operation of that name; false when the object has none. What the operation throws passes through.
bool Call(Object& target, std::string_view operation, const Argument& argument = {});
bool HasOperation(Object& target, std::string_view operation);

// Copies the stored fields of one object to another of the same class. `map` turns each reference into the
// one that the copy shall hold.
class ReferenceMap {
 public:
  virtual ~ReferenceMap() = default;
  virtual Object* Map(Object* original) = 0;
};
void CopyFields(Object& from, Object& to, ReferenceMap* map = nullptr);

// The object that a reference field holds, for visitors.
inline Object* ReferenceTarget(const void* field) { return static_cast<const RefBase*>(field)->Target(); }

}  // namespace engine
