#pragma once
// One value of one object that clips can animate. Its name is one of
//   position, scale        local; ".x" for one part
//   rotation               local, in degrees: x, y, z
//   active                 the object on or off
//   Ghost.speed            a stored field of a component: a number, flag, choice, vector, colour or reference
//   Ghost.settings.speed, Ghost.color.a    a part of it
//   Ghost.enabled          the component on or off
//   speed, color, sprite   the same of the first component that has such a field
//   alpha                  of the first component that has one, else color.a
//   material._Color        a property of its renderer's materials, for this renderer only; ".a" for one part
//   blend.Smile            how far a skinned mesh takes that blend shape, 0..100
#include <string_view>

#include "engine/core/Fields.h"
#include "engine/core/Object.h"

namespace engine {

class Component;
class SceneObject;

class AnimatedValue {
 public:
  // How it is mixed: part by part, as a rotation, or not at all (the strongest clip's holds).
  enum class Mix : uint8_t { kNumbers, kRotation, kStep, kReference };
  static constexpr int kParts = 4;

  // False when the object has no such value. `part` is the one that the name asks for; -1: all of them.
  bool Find(SceneObject& object, std::string_view name, int& part);
  // The object or component that has it; none once destroyed.
  const Object* Host() const { return target_.Target(); }
  Mix GetMix() const { return mix_; }
  int Parts() const { return parts_; }  // rotations have three: degrees about x, y, z

  void Read(float parts[kParts]) const;  // rotations as a quaternion
  Ref<Object> ReadReference() const;
  // True when it wasn't so before. Components are told by OnAnimated.
  bool Write(const float parts[kParts]);
  bool WriteReference(Object* target);
  // Switching things on or off runs their hooks: the caller does it when nothing else is going on.
  bool IsSwitch() const { return kind_ == Kind::kActive || kind_ == Kind::kEnabled; }

  bool operator==(const AnimatedValue& o) const {
    return kind_ == o.kind_ && target_.Target() == o.target_.Target() && field_ == o.field_ &&
           property_ == o.property_;
  }

 private:
  enum class Kind : uint8_t {
    kNone,
    kPosition,
    kRotation,
    kScale,
    kActive,
    kEnabled,
    kField,
    kMaterial,
    kBlendShape
  };
  bool FindWhole(SceneObject& object, std::string_view name);
  bool FindField(Object& host, std::string_view path);
  bool FindMaterial(SceneObject& object, std::string_view property);
  bool FindBlendShape(SceneObject& object, std::string_view shape);
  void Is(Kind kind, Mix mix, int parts, Object& host);
  SceneObject& AsObject() const;
  Component& AsComponent() const;

  Kind kind_ = Kind::kNone;
  Mix mix_ = Mix::kNumbers;
  int8_t parts_ = 1;
  Watch target_;  // the scene object, or the component
  void* field_ = nullptr;
  int property_ = 0;  // of the material, or which blend shape
  const FieldType* type_ = nullptr;
};

}  // namespace engine
