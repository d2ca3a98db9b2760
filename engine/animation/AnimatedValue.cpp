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
  void* field = nullptr;
  const FieldType* type = nullptr;

 private:
  std::string_view path_;
};

// How many numbers a field of this kind holds; 0 for kinds that clips don't animate.
int PartsOf(FieldKind kind) {
  switch (kind) {
    case FieldKind::kString:
    case FieldKind::kMatrix:
    case FieldKind::kList:
    case FieldKind::kRecord:
      return 0;
    case FieldKind::kVector2:
      return 2;
    case FieldKind::kVector3:
    case FieldKind::kQuaternion:
      return 3;
    case FieldKind::kVector4:
    case FieldKind::kColor:
    case FieldKind::kColor32:
    case FieldKind::kRect:
      return 4;
    default:
      return 1;
  }
}

// Vectors, colours, rectangles and quaternions are floats in a row.
int FloatsOf(FieldKind kind) { return kind == FieldKind::kQuaternion ? 4 : PartsOf(kind); }

template <class T>
float Get(const void* field) {
  return static_cast<float>(*static_cast<const T*>(field));
}
template <class T>
void Put(void* field, float value) {
  *static_cast<T*>(field) = static_cast<T>(std::is_integral_v<T> ? std::llround(value) : value);
}

float ReadNumber(const void* field, const FieldType& type) {
  switch (type.kind) {
    case FieldKind::kBool:
      return Get<bool>(field);
    case FieldKind::kInt8:
      return Get<int8_t>(field);
    case FieldKind::kUInt8:
      return Get<uint8_t>(field);
    case FieldKind::kInt16:
      return Get<int16_t>(field);
    case FieldKind::kUInt16:
      return Get<uint16_t>(field);
    case FieldKind::kInt32:
      return Get<int32_t>(field);
    case FieldKind::kUInt32:
      return Get<uint32_t>(field);
    case FieldKind::kInt64:
      return Get<int64_t>(field);
    case FieldKind::kUInt64:
      return Get<uint64_t>(field);
    case FieldKind::kDouble:
      return Get<double>(field);
    case FieldKind::kEnum: {
      int64_t value = 0;
      std::memcpy(&value, field, type.size);
      return static_cast<float>(value);
    }
    default:
      return Get<float>(field);
  }
}

void WriteNumber(void* field, const FieldType& type, float value) {
  switch (type.kind) {
    case FieldKind::kBool:
      *static_cast<bool*>(field) = value >= 0.5f;
      return;
    case FieldKind::kInt8:
      return Put<int8_t>(field, value);
    case FieldKind::kUInt8:
      return Put<uint8_t>(field, value);
    case FieldKind::kInt16:
      return Put<int16_t>(field, value);
    case FieldKind::kUInt16:
      return Put<uint16_t>(field, value);
    case FieldKind::kInt32:
      return Put<int32_t>(field, value);
    case FieldKind::kUInt32:
      return Put<uint32_t>(field, value);
    case FieldKind::kInt64:
      return Put<int64_t>(field, value);
    case FieldKind::kUInt64:
      return Put<uint64_t>(field, value);
    case FieldKind::kDouble:
      return Put<double>(field, value);
    case FieldKind::kEnum: {
      int64_t whole = std::llround(value);
      std::memcpy(field, &whole, type.size);
      return;
    }
    default:
      return Put<float>(field, value);
  }
}

}  // namespace

SceneObject& AnimatedValue::AsObject() const { return *static_cast<SceneObject*>(target_.Target()); }
Component& AnimatedValue::AsComponent() const { return *static_cast<Component*>(target_.Target()); }

void AnimatedValue::Is(Kind kind, Mix mix, int parts, Object& host) {
  kind_ = kind;
  mix_ = mix;
  parts_ = static_cast<int8_t>(parts);
  target_ = Watch(host.GetLife());
  field_ = nullptr;
  type_ = nullptr;
  property_ = 0;
}

bool AnimatedValue::FindMaterial(SceneObject& object, std::string_view property) {
  Ref<Renderer> renderer = object.Get<Renderer>();
  Ref<Material> material = renderer ? renderer->SharedMaterial() : nullptr;
  if (!material || !material->HasProperty(property)) return false;
  Is(Kind::kMaterial, Mix::kNumbers, 4, *renderer);
  property_ = PropertyOf(property);
  return true;
}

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
  host.Fields(finder);
  if (!finder.field || PartsOf(finder.type->kind) == 0) return false;
  FieldKind kind = finder.type->kind;
  Mix mix = kind == FieldKind::kReference                          ? Mix::kReference
            : kind == FieldKind::kQuaternion                       ? Mix::kRotation
            : kind == FieldKind::kBool || kind == FieldKind::kEnum ? Mix::kStep
                                                                   : Mix::kNumbers;
  Is(Kind::kField, mix, PartsOf(kind), host);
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
  const Type* wanted = first.size() < name.size() ? Types::Find(first) : nullptr;
  for (Component* component : object.Components()) {
    if (component->Destroyed()) continue;
    if (FindField(*component, name)) return true;
    bool meant = wanted ? wanted->cast(component) != nullptr : first == ClassName(typeid(*component));
    if (!meant || first.size() == name.size()) continue;
    std::string_view field = name.substr(first.size() + 1);
    if (FindField(*component, field)) return true;
    if (field == "enabled") return Is(Kind::kEnabled, Mix::kStep, 1, *component), true;
  }
  return false;
}

bool AnimatedValue::Find(SceneObject& object, std::string_view name, int& part) {
  part = -1;
  if (FindWhole(object, name)) return true;
  if (size_t dot = name.rfind('.'); dot != std::string_view::npos && dot + 2 == name.size()) {
    size_t letter = std::string_view("xyzwrgba").find(name[dot + 1]);
    if (letter != std::string_view::npos && FindWhole(object, name.substr(0, dot)) &&
        static_cast<int>(letter % 4) < parts_) {
      part = static_cast<int>(letter % 4);
      return true;
    }
  }
  return name == "alpha" && Find(object, "color.a", part);
}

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
        std::memcpy(parts, field_, sizeof(float) * FloatsOf(type_->kind));
      return;
    case Kind::kMaterial: {
      auto& renderer = static_cast<Renderer&>(AsComponent());
      PropertyBlock block = renderer.GetPropertyBlock();
      Ref<Material> material = renderer.SharedMaterial();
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
  int count = mix_ == Mix::kRotation ? 4 : parts_;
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
      Read(after);
      if (std::equal(after, after + count, before)) return false;
      AsComponent().OnAnimated();
      break;
    }
    case Kind::kMaterial: {
      auto& renderer = static_cast<Renderer&>(AsComponent());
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

bool AnimatedValue::WriteReference(Object* target) {
  if (ReferenceTarget(field_) == target || !type_->assign(field_, target)) return false;
  AsComponent().OnAnimated();
  return true;
}

}  // namespace engine
