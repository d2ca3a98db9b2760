#pragma once
// One object of the scene tree: a place in the world, components, children.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace engine {

class Component;
struct Argument;
struct Scene;

enum class Inactive : bool { kSkip, kInclude };
enum class KeepPose : bool { kLocal, kWorld };

class SceneObject final : public Object {
 public:
  // Under a parent, or as a root of the active scene.
  static Ref<SceneObject> Create(const std::string& name, SceneObject* parent = nullptr);
  ~SceneObject() override;

  // --- Activity
  bool ActiveSelf() const { return activeSelf_; }
  bool IsActive() const { return active_; }  // together with all above it
  void SetActive(bool active);

  int Layer() const { return layer_; }
  void SetLayer(int layer);
  void SetLayerBelow(int layer);  // this object and everything under it
  const std::string& Tag() const { return tag_; }
  void SetTag(const std::string& tag) { tag_ = tag; }
  bool HasTag(std::string_view tag) const { return tag_ == tag; }
  Scene* GetScene() const;  // none for templates
  bool IsTemplate() const { return template_; }

  // --- Tree
  SceneObject* Parent() const { return parent_; }
  void SetParent(SceneObject* parent, KeepPose keep = KeepPose::kWorld);
  KeepPose KeptPose() const { return keptPose_; }  // what the last SetParent kept
  int ChildCount() const { return static_cast<int>(children_.size()); }
  SceneObject& Child(int index) const;  // throws when there is none
  const std::vector<SceneObject*>& Children() const { return children_; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(1 << 30); }
  SceneObject& Root();
  bool IsBelow(const SceneObject& other) const;             // other itself counts
  Ref<SceneObject> FindChild(std::string_view path) const;  // "Body/Arm", inactive ones too
  Ref<SceneObject> FindBelow(std::string_view name) const;  // by bare name, depth first, inactive ones too
  std::string Path() const;                                 // "Root/Child/Name"

  // --- Place
  const Vector3& LocalPosition() const { return position_; }
  void SetLocalPosition(const Vector3& position);
  const Quaternion& LocalRotation() const { return rotation_; }
  void SetLocalRotation(const Quaternion& rotation);
  Vector3 LocalEulerAngles() const { return rotation_.EulerAngles(); }
  void SetLocalEulerAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
  const Vector3& LocalScale() const { return scale_; }
  void SetLocalScale(const Vector3& scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

  Vector3 Position() const;
  void SetPosition(const Vector3& position);
  Quaternion Rotation() const;
  void SetRotation(const Quaternion& rotation);
  Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
  void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
  Vector3 LossyScale() const;  // what the scales above add up to, as far as one vector can say it
  Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
  Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
  Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
  void Translate(const Vector3& way, bool inWorld = false);
  void Rotate(const Vector3& degrees, bool inWorld = false);
  void RotateAround(const Vector3& point, const Vector3& axis, float degrees);
  void LookAt(const Vector3& point, const Vector3& up = {0, 1, 0});

  const Matrix4& LocalToWorld() const;
  Matrix4 WorldToLocal() const { return LocalToWorld().Inverse(); }
  Vector3 TransformPoint(const Vector3& local) const { return LocalToWorld().Point(local); }
  Vector3 InverseTransformPoint(const Vector3& world) const { return WorldToLocal().Point(world); }
  Vector3 TransformVector(const Vector3& local) const { return LocalToWorld().Direction(local); }
  Vector3 InverseTransformVector(const Vector3& world) const { return WorldToLocal().Direction(world); }
  Vector3 TransformDirection(const Vector3& local) const { return Rotation() * local; }
  Vector3 InverseTransformDirection(const Vector3& world) const { return Rotation().Inverse() * world; }
  // Grows with every change of the place in the world: physics and caches compare it.
  uint32_t PlaceVersion() const { return (void)LocalToWorld(), placeVersion_; }
  // Grows whenever the place or the layer of any object changes: who follows many objects looks here first.
  static uint64_t Changes() { return changes_; }

  // --- Components, by class or interface, in component order, depth first, the object itself first
  template <class T>
  Ref<T> Add() {
    return Ref<T>(static_cast<T*>(&Add(TypeOf<T>())));
  }
  Component& Add(const Type& type);
  template <class T>
  Ref<T> Get() const {
    return First<T>(kSelf, Inactive::kInclude);
  }
  template <class T>
  std::vector<Ref<T>> GetAll() const {
    return All<T>(kSelf, Inactive::kInclude);
  }
  template <class T>
  Ref<T> GetBelow(Inactive inactive = Inactive::kSkip) const {
    return First<T>(kBelow, inactive);
  }
  template <class T>
  std::vector<Ref<T>> GetAllBelow(Inactive inactive = Inactive::kSkip) const {
    return All<T>(kBelow, inactive);
  }
  template <class T>
  Ref<T> GetAbove(Inactive inactive = Inactive::kSkip) const {
    return First<T>(kAbove, inactive);
  }
  template <class T>
  Ref<T> GetOrAdd() {
    Ref<T> found = Get<T>();
    return found ? found : Add<T>();
  }
  const std::vector<Component*>& Components() const { return components_; }

  // --- Messages: calls the operation on every component that has it. False when none has.
  bool Send(std::string_view operation, const Argument& argument);
  bool Send(std::string_view operation);
  bool SendBelow(std::string_view operation,
                 const Argument& argument);  // this object and everything under it

  void Fields(FieldVisitor& f) override;

 private:
  friend class World;
  friend class Component;
  enum Where { kSelf, kBelow, kAbove };
  using CastFunction = void* (*)(Object*);
  void Collect(Where where, Inactive inactive, CastFunction cast, std::vector<void*>& found,
               bool onlyFirst) const;
  template <class T>
  Ref<T> First(Where where, Inactive inactive) const {
    std::vector<void*> found;
    Collect(where, inactive, &detail::Cast<T>, found, true);
    return found.empty() ? Ref<T>() : Ref<T>(static_cast<T*>(found[0]));
  }
  template <class T>
  std::vector<Ref<T>> All(Where where, Inactive inactive) const {
    std::vector<void*> found;
    Collect(where, inactive, &detail::Cast<T>, found, false);
    std::vector<Ref<T>> result;
    result.reserve(found.size());
    for (void* f : found) result.emplace_back(static_cast<T*>(f));
    return result;
  }
  SceneObject() = default;
  void MarkMoved() const;
  void TellChildrenChanged();
  std::vector<SceneObject*>& Siblings() const;

  static inline uint64_t changes_ = 1;
  SceneObject* parent_ = nullptr;
  Scene* scene_ = nullptr;  // roots only
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  Vector3 position_, scale_{1, 1, 1};
  Quaternion rotation_;
  mutable Matrix4 toWorld_;
  mutable uint32_t placeVersion_ = 1;
  mutable bool moved_ = true;
  bool activeSelf_ = true;
  bool active_ = false;
  bool template_ = false;
  bool dying_ = false;  // destroyed, or its hooks are seeing it a last time
  KeepPose keptPose_ = KeepPose::kLocal;
  uint8_t layer_ = 0;
  std::string tag_;
};

}  // namespace engine
