#pragma once
// A food with an inside: a mesh that shows what lies there, along whatever plane it is cut. It is drawn with
// the shader "Food" and one of its textures for each way it can be cooked. content/README.md tells how it is
// written.
#include <array>
#include <string>
#include <vector>

#include "engine/content/Premade.h"
#include "engine/render/Material.h"
#include "toolkit/food/FoodPainter.h"

namespace Toolkit {

class FoodMesh final : public engine::Mesh, public engine::Premade {
 public:
  FoodMesh() = default;
  explicit FoodMesh(FoodModel model) { Take(std::move(model)); }  // made while the toy is played
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  std::string Make() const override;
  int MakerVersion() const override { return 6; }
  void MakeNow();  // without the packer

  // Painted when they are first asked for.
  const engine::Ref<engine::Texture>& Look(Cooking cooking) const;
  engine::Color BoiledColor() const { return engine::Color(boiled_); }
  // Of the uncut food; its inside is stretched over it.
  const engine::Bounds& Whole() const { return whole_; }
  const FoodColors& Colors() const { return colors_; }
  // Closed lines on the food's middle plane, for colliders.
  const std::vector<std::vector<engine::Vector2>>& Outlines() const { return outlines_; }
  // A material of "Food" with its textures.
  engine::Ref<engine::Material> MakeMaterial(Cooking cooking = Cooking::kFried) const;

 private:
  void Take(FoodModel model);
  FoodText m_Text;
  FoodColors colors_;
  engine::Bounds whole_;
  engine::Color32 boiled_;
  std::vector<std::vector<engine::Vector2>> outlines_;
  mutable std::array<engine::Ref<engine::Texture>, 4> looks_;
};

}  // namespace Toolkit
