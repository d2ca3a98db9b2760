#pragma once
// Mirrors a screen for languages that are read from right to left: places, rows and texts. Pictures, digits
// and keys stay as they are.
#include <map>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

namespace MirelStore {

// On what is an exception, with everything below it.
class DirectionHint : public engine::Component {
 public:
  enum class Kind { Stays, Flips };  // Flips: the picture itself points the other way
  void Fields(engine::FieldVisitor& f) override { f("m_Kind", m_Kind); }
  Kind m_Kind = Kind::Stays;
};

// On the screen's own object. Works with each of its repaints.
class ReadingDirection : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override { Apply(); }  // also without a view
  void Apply();

 private:
  void Turn(engine::SceneObject& object, bool rightToLeft);
  std::map<const engine::RectTransform*, engine::Ref<engine::RectTransform>> m_Mirrored;
};

}  // namespace MirelStore
