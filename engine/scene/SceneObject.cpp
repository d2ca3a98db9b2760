/*
 * Holds the scene tree: parents and children, the pose of each object, and searches and messages
 * over components. Local position, rotation and scale are what is stored; the world matrix is a
 * cache that MarkMoved invalidates downwards and LocalToWorld rebuilds on demand. World setters
 * convert to local values and go through the local setters, so they invalidate it as well. Waking,
 * activation and the creation of components are left to World. Hooks and operations may change the
 * tree while it is being walked, which is why several loops use indices or copies.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"

namespace engine {

SceneObject::~SceneObject() = default;

Ref<SceneObject> SceneObject::Create(const std::string& name, SceneObject* parent) {
  SceneObject* made = World::NewAsleep(name, parent, parent && parent->template_);
  // Whatever is created below a template is a template too and stays asleep.
  if (!made->template_) World::Wake(*made);
  return made;
}

void SceneObject::SetActive(bool active) {
  if (activeSelf_ == active || Destroyed()) return;
  activeSelf_ = active;
  World::UpdateActive(*this);
}

void SceneObject::SetLayer(int layer) {
  // The check has to come before the cast, which would turn 256 into layer 0.
  if (layer < 0 || layer > 31) throw std::out_of_range("There is no layer " + std::to_string(layer) + ".");
  layer_ = static_cast<uint8_t>(layer);
  ++changes_;
}

void SceneObject::SetLayerBelow(int layer) {
  SetLayer(layer);
  for (SceneObject* child : children_) child->SetLayerBelow(layer);
}

SceneObject& SceneObject::Root() {
  SceneObject* root = this;
  while (root->parent_) root = root->parent_;
  return *root;
}

Scene* SceneObject::GetScene() const { return const_cast<SceneObject*>(this)->Root().scene_; }

std::vector<SceneObject*>& SceneObject::Siblings() const {
  // An object with neither parent nor scene gets this shared list. It must stay empty, so callers
  // may search it or erase from it but not add to it.
  static std::vector<SceneObject*> none;
  return parent_ ? parent_->children_ : scene_ ? scene_->roots : none;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* at = this; at; at = at->parent_)
    if (at == &other) return true;
  return false;
}

void SceneObject::SetParent(SceneObject* parent, KeepPose keep) {
  if (parent == parent_ || dying_) return;
  // IsBelow counts the object itself, so this also refuses making an object its own parent.
  if (parent && parent->IsBelow(*this))
    throw std::invalid_argument("\"" + Name() + "\" can't be put below itself.");
  // The world pose has to be read while the old parent is still linked, since all three getters go
  // through parent_.
  Vector3 position = Position(), scale = LossyScale();
  Quaternion rotation = Rotation();
  Scene* scene = parent ? nullptr : GetScene();
  SceneObject* oldParent = parent_;
  // Siblings() chooses its list by parent_ and scene_, so the object must leave the old list
  // before these change and join the new one after.
  std::erase(Siblings(), this);
  parent_ = parent;
  keptPose_ = keep;
  // Only roots carry a scene. An object taken out of its parent becomes a root of the scene it was
  // in.
  scene_ = scene;
  if (parent || scene) Siblings().push_back(this);
  template_ = parent ? parent->template_ : template_;
  if (keep == KeepPose::kWorld) {
    Vector3 above = parent ? parent->LossyScale() : Vector3(1, 1, 1);
    // A parent scale of 0 can't be undone, so that axis becomes 0 instead of infinite. Otherwise a
    // world scale of 6 below a parent scale of 3 gives a local 2.
    auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
    position_ = parent ? parent->InverseTransformPoint(position) : position;
    // Rounding would grow with each change of parents.
    rotation_ = (parent ? parent->Rotation().Inverse() * rotation : rotation).Normalized();
    scale_ = {divide(scale.x, above.x), divide(scale.y, above.y), divide(scale.z, above.z)};
  }
  MarkMoved();
  World::UpdateActive(*this);
  auto tell = [](SceneObject& object, auto&& self) -> void {
    // The size is read anew on each turn, because a hook may add or remove components or children.
    for (size_t i = 0; i < object.components_.size(); ++i)
      if (object.components_[i]->created_) object.components_[i]->OnParentChanged();
    for (size_t i = 0; i < object.children_.size(); ++i) self(*object.children_[i], self);
  };
  tell(*this, tell);
  for (SceneObject* changed : {oldParent, parent})
    if (changed) changed->TellChildrenChanged();
}

void SceneObject::TellChildrenChanged() {
  for (size_t i = 0; i < components_.size(); ++i)
    if (components_[i]->created_) components_[i]->OnChildrenChanged();
}

SceneObject& SceneObject::Child(int index) const {
  if (index < 0 || index >= ChildCount())
    throw std::out_of_range("\"" + Name() + "\" has no child " + std::to_string(index) + ".");
  return *children_[index];
}

int SceneObject::SiblingIndex() const {
  auto& siblings = Siblings();
  // An object that is in no list gets 0, since begin and end of the empty list are the same.
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  auto self = std::find(siblings.begin(), siblings.end(), this);
  if (self == siblings.end()) return;
  siblings.erase(self);
  // The limit is the size after the erase: with four siblings three remain, and the 1 << 30 of
  // SetAsLastSibling becomes 3, the end.
  siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), this);
  if (parent_) parent_->TellChildrenChanged();
}

// Several children may share a name. If the first match lacks the rest of the path, the next one
// is tried: "Body/Arm" finds an Arm in the second Body when the first has none.
Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (SceneObject* child : children_) {
    if (child->Name() != first) continue;
    if (slash == std::string_view::npos) return child;
    if (Ref<SceneObject> found = child->FindChild(path.substr(slash + 1))) return found;
  }
  return {};
}

Ref<SceneObject> SceneObject::FindBelow(std::string_view name) const {
  for (SceneObject* child : children_) {
    // A child's own name is compared before its subtree, and its whole subtree before the next
    // sibling.
    if (child->Name() == name) return child;
    if (Ref<SceneObject> found = child->FindBelow(name)) return found;
  }
  return {};
}

std::string SceneObject::Path() const { return parent_ ? parent_->Path() + "/" + Name() : Name(); }

void SceneObject::MarkMoved() const {
  if (moved_) return;  // everything below is marked already
  moved_ = true;
  ++changes_;
  for (SceneObject* child : children_) child->MarkMoved();
}

const Matrix4& SceneObject::LocalToWorld() const {
  if (moved_) {
    toWorld_ = Matrix4::Compose(position_, rotation_, scale_);
    // Asking the parent first brings everything above up to date as well, so an object is unmarked
    // only when those above it are. MarkMoved relies on this when it stops at an object that is
    // already marked.
    if (parent_) toWorld_ = parent_->LocalToWorld() * toWorld_;
    moved_ = false;
    // Grows on rebuilding, not on each setter: two moves with no read in between count once.
    ++placeVersion_;
  }
  return toWorld_;
}

void SceneObject::SetLocalPosition(const Vector3& position) {
  position_ = position;
  MarkMoved();
}
void SceneObject::SetLocalRotation(const Quaternion& rotation) {
  rotation_ = rotation;
  MarkMoved();
}
void SceneObject::SetLocalScale(const Vector3& scale) {
  scale_ = scale;
  MarkMoved();
}

Vector3 SceneObject::Position() const { return LocalToWorld().Translation(); }
void SceneObject::SetPosition(const Vector3& position) {
  SetLocalPosition(parent_ ? parent_->InverseTransformPoint(position) : position);
}

// Multiplies the rotations up the tree rather than reading the matrix, whose axes may be stretched
// or skewed by scales.
Quaternion SceneObject::Rotation() const {
  Quaternion rotation = rotation_;
  for (const SceneObject* above = parent_; above; above = above->parent_)
    rotation = above->rotation_ * rotation;
  return rotation;
}
void SceneObject::SetRotation(const Quaternion& rotation) {
  // Solves parent * local = world for local; normalizing keeps rounding from building up.
  SetLocalRotation(parent_ ? (parent_->Rotation().Inverse() * rotation).Normalized() : rotation);
}

Vector3 SceneObject::LossyScale() const {
  if (!parent_) return scale_;
  const Matrix4& m = LocalToWorld();
  Quaternion back = Rotation().Inverse();
  // Turns the matrix axes back by the world rotation and keeps only the diagonal. With scale 3
  // below an unrotated parent of scale 2, the x axis is (6, 0, 0) and gives 6. Skew from uneven
  // scales above a rotated object lands off the diagonal and is dropped.
  return {(back * Vector3(m.m[0], m.m[1], m.m[2])).x, (back * Vector3(m.m[4], m.m[5], m.m[6])).y,
          (back * Vector3(m.m[8], m.m[9], m.m[10])).z};
}

void SceneObject::Translate(const Vector3& way, bool inWorld) {
  // A local way is only rotated, not scaled, so its length is in world units.
  SetPosition(Position() + (inWorld ? way : Rotation() * way));
}
void SceneObject::Rotate(const Vector3& degrees, bool inWorld) {
  // Multiplying the turn from the left turns about the world's axes, from the right about the
  // object's own.
  Quaternion turn = Quaternion::Euler(degrees);
  if (inWorld)
    SetRotation(turn * Rotation());
  else
    SetLocalRotation((rotation_ * turn).Normalized());
}
void SceneObject::RotateAround(const Vector3& point, const Vector3& axis, float degrees) {
  Quaternion turn = Quaternion::AngleAxis(degrees, axis);
  SetPosition(point + turn * (Position() - point));
  SetRotation(turn * Rotation());
}
void SceneObject::LookAt(const Vector3& point, const Vector3& up) {
  SetRotation(Quaternion::LookRotation(point - Position(), up));
}

Component& SceneObject::Add(const Type& type) {
  Component* made = World::AddAsleep(*this, type);
  // On an inactive object the component stays asleep.
  if (active_) World::Activate(*this);
  return *made;
}

void SceneObject::Collect(Where where, Inactive inactive, CastFunction cast, std::vector<void*>& found,
                          bool onlyFirst) const {
  // Everything below an inactive object is inactive too, so the search can end here. Upwards it
  // must go on, because an object above may still be active.
  if (inactive == Inactive::kSkip && !active_ && where != kAbove) return;
  if (inactive == Inactive::kInclude || active_)
    for (Component* component : components_) {
      if (component->Destroyed()) continue;
      if (void* match = cast(component)) {
        // The pointer is stored as cast returned it, already adjusted to the wanted type, which
        // may be an interface at another address than the component. First and All cast it back to
        // that same type.
        found.push_back(match);
        if (onlyFirst) return;
      }
    }
  if (where == kAbove && parent_) parent_->Collect(where, inactive, cast, found, onlyFirst);
  if (where != kBelow) return;
  for (SceneObject* child : children_) {
    child->Collect(where, inactive, cast, found, onlyFirst);
    if (onlyFirst && !found.empty()) return;
  }
}

bool SceneObject::Send(std::string_view operation, const Argument& argument) {
  bool received = false;
  // Works on a copy, since an operation may add or remove components.
  std::vector<Component*> receivers = components_;
  for (Component* component : receivers) {
    if (component->Destroyed()) continue;
    try {
      received |= Call(*component, operation, argument);
    } catch (...) {
      // A component that throws did have the operation, so the message counts as received.
      received = true;
      ReportException(component);
    }
  }
  return received;
}
bool SceneObject::Send(std::string_view operation) { return Send(operation, {}); }

bool SceneObject::SendBelow(std::string_view operation, const Argument& argument) {
  // An operation may destroy this object. The reference is then empty, and children_ isn't touched
  // any more.
  Ref<SceneObject> self(this);
  bool received = Send(operation, argument);
  std::vector<SceneObject*> children = self ? children_ : std::vector<SceneObject*>();
  for (SceneObject* child : children)
    if (!child->Destroyed()) received |= child->SendBelow(operation, argument);
  return received;
}

void SceneObject::Fields(FieldVisitor& f) {
  f.Operation("SetActive", this, &SceneObject::SetActive);
  f.Operation("SetLayer", this, &SceneObject::SetLayer);
}

}  // namespace engine
