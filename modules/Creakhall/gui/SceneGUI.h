#pragma once
// What lies over a room: the colour that closes between two rooms, and the buttons that lead back and home.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/game/LevelManager.h"

namespace Creakhall {

class OverlayGUI : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("startFaded", startFaded), f("startColor", startColor); }
  void OnCreate() override;
  void SetOverlayAlpha(float alpha);
  void SetOverlayColor(const engine::Color& color);
  float GetAlpha() const { return currentAlpha_; }

 private:
  engine::Ref<engine::Renderer> renderer_;
  bool startFaded = true;
  engine::Color startColor{0.105f, 0.07f, 0.22f, 1};
  float currentAlpha_ = 1;
};

class SceneGUI : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void ShowButtons(BackButtonType which);
  void NewBackButtonPressed();
  void NewHomeButtonPressed();

  engine::Ref<LevelData> levelToLoadOnBackButton;

 private:
  engine::Ref<engine::SceneObject> newBackButton, newHomeButton;
};

}  // namespace Creakhall
