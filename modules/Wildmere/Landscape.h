/*
 * Declares a painted toy that owns one Nature and shows its ground, trees and animals as a flat
 * picture, along with a list of tool buttons. The chosen tool is kept as a name, and the finger's
 * point is kept from one touch event to the next. Two private conversions lead between the picture
 * and the ground, and the way to the picture also takes a height.
 */
#pragma once
// The landscape as a child sees it, and the tools that change it.
#include <memory>
#include <string>
#include <vector>

#include "modules/Wildmere/Nature.h"
#include "toolkit/pictures/FlatPainter.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Wildmere {

struct ToolButton {
  std::string name;
  engine::Ref<engine::SceneObject> mark;  // shown on the chosen one
  void Fields(engine::FieldVisitor& f);
};

class Landscape : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void SelectTool(const std::string& name);  // "Raise", "Dig", "Axe" or a tree

 private:
  enum Sound : size_t { kSelect, kEarth, kWater, kPlant, kCut, kNewAnimal };
  // The press changes no ground by itself; it gives last_ a fresh start, so the end of the
  // previous touch is not carried over.
  void OnFingerDown(const Finger& finger) override { last_ = finger.at; }
  void OnFingerHeld(const Finger& finger) override;
  void Use(engine::Vector2 at, float moved);
  void OnAnimalSpawned(const Animal& animal);
  engine::Vector2 GroundAt(engine::Vector2 seen) const;
  engine::Vector2 SeenAt(engine::Vector2 ground, float height) const;
  void Paint();
  engine::Color ColorAt(int column, int row) const;
  void PaintRow(Pictures::FlatPainter& painter, int row) const;
  void PaintTree(Pictures::FlatPainter& painter, const Tree& tree) const;
  void PaintAnimal(Pictures::FlatPainter& painter, const Animal& animal) const;

  engine::Ref<engine::MeshRenderer> m_Ground;
  std::vector<ToolButton> m_Tools;

  std::unique_ptr<Nature> nature_;
  std::string tool_;
  engine::Vector2 last_;
  float time_ = 0, soundTimer_ = 0;
};

}  // namespace Wildmere
