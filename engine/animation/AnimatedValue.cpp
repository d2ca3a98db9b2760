/*
 * Turns a name into a target, a kind and, for stored fields, a raw address, and then moves up to
 * four floats between that place and the mixer. Find tries the whole name first and cuts off a
 * part's letter only if that fails; whichever helper succeeds ends in Is, which sets the shared
 * state that Read and Write switch on. References go through a pair of methods of their own. The
 * target is dereferenced without a check, so the host must still exist whenever a value is read or
 * written.
 */
#include "engine/animation/AnimatedValue.h"

#include <algorithm>

#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {

// "speed" means m_Speed, too, as everywhere in content.
bool Means(std::string_view written, std::string_view field) {
  if (written == field) return true;
  // For "speed" and "m_Speed", "peed" is compared with what follows the fourth character's place,
  // and 'S' with the capital of 's'. "Speed" matches as well.
  return !written.empty() && field.starts_with("m_") && field.substr(3) == written.substr(1) &&
         field[2] == std::toupper(written[0]);
}

// "settings.speed" among the fields of one object.
class FieldFinder : public FieldVisitor {
 public:
  explicit FieldFinder(std::string_view path) : path_(path) {}
  void Visit(const char* name, void* at, const FieldType& kind) override {
    std::string_view first = path_.substr(0, path_.find('.'));
    if (!Means(first, name)) return;
    // Nothing is left of the path, so this is the field itself. "settings.speed" gets here only in
    // the inner finder, which is given "speed".
    if (first.size() == path_.size()) {
      field = at;
      type = &kind;
    } else if (kind.kind == FieldKind::kRecord) {
      FieldFinder inner(path_.substr(first.size() + 1));
      kind.fields(at, inner);
      field = inner.field;
      type = inner.type;
    }
  }
  // Still null after the visit when no field matched.
  void* field = nullptr;
  const FieldType* type = nullptr;

 private:
  // Only a view: the caller's name must outlive the finder.
  std::string_view path_;
};

// How many numbers clips give for such a field; 0 for what they don't animate. Rotations are written as
// angles.
int PartsOf(const FieldType& type) {
  // Asked before the count of floats, because a quaternion is stored as four but animated as three
  // angles.
  if (type.kind == FieldKind::kQuaternion) return 3;
  if (type.kind == FieldKind::kColor32) return 4;
  // Vectors and colours have a part for each float. A matrix gets 0, which makes FindField refuse
  // it.
  if (type.floats > 0) return type.kind == FieldKind::kMatrix ? 0 : type.floats;
  return type.size > 0 || type.kind == FieldKind::kReference ? 1 : 0;
}

// Whole numbers pass through a float, which is exact up to 16,777,216; beyond that they may be
// rounded.
float ReadNumber(const void* field, const FieldType& type) {
  if (type.kind == FieldKind::kFloat) return *static_cast<const float*>(field);
  if (type.kind == FieldKind::kDouble) return static_cast<float>(*static_cast<const double*>(field));
  return static_cast<float>(WholeIn(field, type));
}

void WriteNumber(void* field, const FieldType& type, float value) {
  if (type.kind == FieldKind::kFloat)
    *static_cast<float*>(field) = value;
  else if (type.kind == FieldKind::kDouble)
    *static_cast<double*>(field) = value;
  else
    PutWhole(field, type, type.kind == FieldKind::kBool ? value >= 0.5f : std::llround(value));
}

}  // namespace

// Only for position, rotation, scale and active, whose host is the scene object. The other kinds
// hold a component, and the cast doesn't check which it is.
SceneObject& AnimatedValue::AsObject() const { return *static_cast<SceneObject*>(target_.Target()); }
Component& AnimatedValue::AsComponent() const { return *static_cast<Component*>(target_.Target()); }

// Clears field, type and property, so callers must set theirs afterwards. Leftovers of an earlier
// Find would also make equal values differ in operator==.
void AnimatedValue::Is(Kind kind, Mix mix, int parts, Object& host) {
  kind_ = kind;
  mix_ = mix;
  parts_ = static_cast<int8_t>(parts);
  target_ = Watch(host.GetLife());
  field_ = nullptr;
  type_ = nullptr;
  property_ = 0;
}

// Needs a renderer whose shared material has the property. It always counts as four parts, since
// it is read and written as a vector.
bool AnimatedValue::FindMaterial(SceneObject& object, std::string_view property) {
  Ref<Renderer> renderer = object.Get<Renderer>();
  Ref<Material> material = renderer ? renderer->SharedMaterial() : nullptr;
  if (!material || !material->HasProperty(property)) return false;
  Is(Kind::kMaterial, Mix::kNumbers, 4, *renderer);
  property_ = PropertyOf(property);
  return true;
}

// Keeps the shape's index in the mesh of this moment. With another mesh the same index may mean
// another shape, so the value has to be found again.
bool AnimatedValue::FindBlendShape(SceneObject& object, std::string_view shape) {
  Ref<SkinnedMeshRenderer> renderer = object.Get<SkinnedMeshRenderer>();
  if (!renderer || !renderer->SharedMesh()) return false;
  const std::vector<BlendShape>& shapes = renderer->SharedMesh()->blendShapes;
  auto found =
      std::find_if(shapes.begin(), shapes.end(), [shape](const BlendShape& s) { return s.name == shape; });
  if (found == shapes.end()) return false;
  Is(Kind::kBlendShape, Mix::kNumbers, 1, *renderer);
  property_ = static_cast<int>(found - shapes.begin());
  return true;
}

bool AnimatedValue::FindField(Object& host, std::string_view path) {
  FieldFinder finder(path);
  // The address found lies where the host keeps the field, and is of use only while the host
  // lives.
  host.Fields(finder);
  if (!finder.field || PartsOf(*finder.type) == 0) return false;
  FieldKind kind = finder.type->kind;
  // Flags and choices have nothing sensible halfway between two values, so they step. Whole
  // numbers are mixed like floats and rounded on writing.
  Mix mix = kind == FieldKind::kReference                          ? Mix::kReference
            : kind == FieldKind::kQuaternion                       ? Mix::kRotation
            : kind == FieldKind::kBool || kind == FieldKind::kEnum ? Mix::kStep
                                                                   : Mix::kNumbers;
  Is(Kind::kField, mix, PartsOf(*finder.type), host);
  field_ = finder.field;
  type_ = finder.type;
  return true;
}

// The value as a whole: no part is cut off its name.
bool AnimatedValue::FindWhole(SceneObject& object, std::string_view name) {
  if (name == "position") return Is(Kind::kPosition, Mix::kNumbers, 3, object), true;
  if (name == "rotation") return Is(Kind::kRotation, Mix::kRotation, 3, object), true;
  if (name == "scale") return Is(Kind::kScale, Mix::kNumbers, 3, object), true;
  if (name == "active") return Is(Kind::kActive, Mix::kStep, 1, object), true;
  if (name.starts_with("material.")) return FindMaterial(object, name.substr(9));
  if (name.starts_with("blend.")) return FindBlendShape(object, name.substr(6));
  std::string_view first = name.substr(0, name.find('.'));
  // Only a name with a dot can begin with a class: "Ghost.speed" looks up "Ghost", "speed" looks
  // up nothing.
  const Type* wanted = first.size() < name.size() ? Types::Find(first) : nullptr;
  for (Component* component : object.Components()) {
    if (component->Destroyed()) continue;
    // The full name is tried as a field path first, so "settings.speed" finds a record called
    // settings before "settings" is taken for a class.
    if (FindField(*component, name)) return true;
    // A registered type also accepts what its cast accepts; an unregistered name must equal the
    // component's class name.
    bool meant = wanted ? wanted->cast(component) != nullptr : first == ClassName(typeid(*component));
    if (!meant || first.size() == name.size()) continue;
    std::string_view field = name.substr(first.size() + 1);
    if (FindField(*component, field)) return true;
    // Comes after the fields, so a field of the component's own that matches "enabled" wins.
    if (field == "enabled") return Is(Kind::kEnabled, Mix::kStep, 1, *component), true;
  }
  return false;
}

bool AnimatedValue::Find(SceneObject& object, std::string_view name, int& part) {
  part = -1;
  if (FindWhole(object, name)) return true;
  // In "color.a" the dot is at 5 and the length is 7, so exactly one letter follows. 'a' is at 7
  // among the letters, and 7 % 4 gives part 3; x and r both give 0. "position.w" is refused, as
  // part 3 isn't below its three parts.
  if (size_t dot = name.rfind('.'); dot != std::string_view::npos && dot + 2 == name.size()) {
    size_t letter = std::string_view("xyzwrgba").find(name[dot + 1]);
    if (letter != std::string_view::npos && FindWhole(object, name.substr(0, dot)) &&
        static_cast<int>(letter % 4) < parts_) {
      part = static_cast<int>(letter % 4);
      return true;
    }
  }
  // Reached only when nothing is called alpha itself. The second call has another name, so it
  // can't repeat itself.
  return name == "alpha" && Find(object, "color.a", part);
}

// Fills only the floats that the kind has: a position leaves the fourth untouched, and a material
// value stays unset when there is neither block entry nor material.
void AnimatedValue::Read(float parts[kParts]) const {
  auto copy = [parts](const auto& value) { std::memcpy(parts, &value, sizeof(value)); };
  switch (kind_) {
    case Kind::kPosition:
      return copy(AsObject().LocalPosition());
    case Kind::kRotation:
      return copy(AsObject().LocalRotation());
    case Kind::kScale:
      return copy(AsObject().LocalScale());
    case Kind::kActive:
      parts[0] = AsObject().ActiveSelf();
      return;
    case Kind::kEnabled:
      parts[0] = AsComponent().Enabled();
      return;
    case Kind::kField:
      if (type_->kind == FieldKind::kColor32)
        copy(Color(*static_cast<Color32*>(field_)));
      else if (parts_ == 1)
        parts[0] = ReadNumber(field_, *type_);
      else
        std::memcpy(parts, field_, type_->size);
      return;
    case Kind::kMaterial: {
      auto& renderer = static_cast<Renderer&>(AsComponent());
      PropertyBlock block = renderer.GetPropertyBlock();
      Ref<Material> material = renderer.SharedMaterial();
      // This renderer's own value comes before the one in the shared material.
      if (block.Find(property_))
        copy(block.GetVector(property_));
      else if (material)
        copy(material->GetVector(PropertyName(property_)));
      return;
    }
    case Kind::kBlendShape:
      parts[0] = static_cast<SkinnedMeshRenderer&>(AsComponent()).BlendShapeWeight(property_);
      return;
    case Kind::kNone:
      return;
  }
}

Ref<Object> AnimatedValue::ReadReference() const { return Ref<Object>(ReferenceTarget(field_)); }

bool AnimatedValue::Write(const float parts[kParts]) {
  float before[kParts] = {};
  Read(before);
  // A rotation has three parts for clips but arrives here as a quaternion, so all four floats are
  // compared.
  int count = mix_ == Mix::kRotation ? 4 : parts_;
  // An exact comparison: a value at rest causes no setter call and no OnAnimated.
  if (std::equal(parts, parts + count, before)) return false;
  Vector3 vector(parts[0], parts[1], parts[2]);
  switch (kind_) {
    case Kind::kPosition:
      AsObject().SetLocalPosition(vector);
      break;
    case Kind::kRotation:
      AsObject().SetLocalRotation({parts[0], parts[1], parts[2], parts[3]});
      break;
    case Kind::kScale:
      AsObject().SetLocalScale(vector);
      break;
    case Kind::kActive:
      AsObject().SetActive(parts[0] >= 0.5f);
      break;
    case Kind::kEnabled:
      AsComponent().SetEnabled(parts[0] >= 0.5f);
      break;
    case Kind::kField: {
      if (type_->kind == FieldKind::kColor32)
        *static_cast<Color32*>(field_) = Color(parts[0], parts[1], parts[2], parts[3]);
      else if (parts_ == 1)
        WriteNumber(field_, *type_, parts[0]);
      else
        std::memcpy(field_, parts, sizeof(float) * count);
      float after[kParts];  // whole numbers and bytes may have stayed what they were
      // Reads back what was really stored. A whole-number field at 3 that is given 3.2 still holds
      // 3, so this counts as no change and the component isn't told.
      Read(after);
      if (std::equal(after, after + count, before)) return false;
      AsComponent().OnAnimated();
      break;
    }
    case Kind::kMaterial: {
      auto& renderer = static_cast<Renderer&>(AsComponent());
      // Read, changed and put back as a whole, which keeps the block's other properties. The
      // shared material isn't touched, so other renderers with it look as before.
      PropertyBlock block = renderer.GetPropertyBlock();
      block.SetVector(property_, {parts[0], parts[1], parts[2], parts[3]});
      renderer.SetPropertyBlock(block);
      break;
    }
    case Kind::kBlendShape:
      static_cast<SkinnedMeshRenderer&>(AsComponent()).SetBlendShapeWeight(property_, parts[0]);
      break;
    case Kind::kNone:
      break;
  }
  return true;
}

// Only for values whose mix is kReference. The component is told only if the target is new and
// assign accepts it.
bool AnimatedValue::WriteReference(Object* target) {
  if (ReferenceTarget(field_) == target || !type_->assign(field_, target)) return false;
  AsComponent().OnAnimated();
  return true;
}

}  // namespace engine
