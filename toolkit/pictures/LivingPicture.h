#pragma once
// A scene made of flat pictures in layers, that breathes, blinks, drifts and looks at the finger.
#include <span>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "framework/play/touch/Touch.h"

namespace engine {
class AudioClip;
class SpriteRenderer;
}  // namespace engine

namespace Pictures {

enum class Motion { None, Breathe, Bob, Drift, Sway, Spin, Twinkle, Look, Blink };
inline std::span<const engine::EnumName> EnumNames(Motion) {
  static constexpr engine::EnumName names[] = {{"none", 0},    {"breathe", 1}, {"bob", 2},
                                               {"drift", 3},   {"sway", 4},    {"spin", 5},
                                               {"twinkle", 6}, {"look", 7},    {"blink", 8}};
  return names;
}

struct Layer {
  engine::Ref<engine::Sprite> picture;
  std::string name;    // what others call it; else its picture's name
  engine::Vector2 at;  // of the pivot, from the middle of the screen
  float depth = 0;     // greater is farther away
  engine::Vector2 pivot{0.5f, 0.5f};
  engine::Vector2 size{1, 1};  // times the picture's; below 0 it is mirrored
  Motion move = Motion::None;
  std::string with;  // the layer that it rides on
  float amount = 0, period = 1, phase = 0;
  void Fields(engine::FieldVisitor& f);
  std::string NameOrPicture() const { return name.empty() && picture ? picture->Name() : name; }
};

class Layout : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("layers", layers); }
  std::vector<Layer> layers;
};

class LivingPicture : public engine::Component, public MirelTouch::ISingleTouchObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  // The object of a layer; none when there is no such layer.
  engine::Ref<engine::SceneObject> Find(const std::string& layer) const;
  // Hops, and squashes when it lands.
  void Poke(const std::string& layer);

  // Watches fingers without claiming them. Those who are touched hop.
  bool OnTouchBegan(MirelTouch::Touch& touch) override;

 private:
  struct Part {
    const Layer* layer;
    engine::Ref<engine::SceneObject> object;
    engine::Ref<engine::SpriteRenderer> renderer;
    engine::Vector3 home;  // where its parent has it
    bool alive = false;    // somebody with eyes
    float poked = -1;      // seconds since it was touched; below 0: not now
  };
  void Build(const Layer& layer);
  static void SetScale(const Part& part, float x, float y);
  void Pose(Part& part, float seconds);
  void PoseHop(Part& part);
  Part* PartOf(const std::string& layer);
  engine::Vector3 LookAt(const Part& part) const;
  engine::Ref<Layout> m_Layout;
  engine::Ref<engine::AudioClip> m_PokeSound;
  int m_SortingOrder = 0;  // of all layers: below 0 they are drawn before solid things, too
  bool m_CanBePoked = false;
  std::vector<Part> parts_;
  engine::Vector2 finger_;  // where the last one was, in the world
  float sinceFinger_ = 1000;
};

}  // namespace Pictures
