#pragma once
// Somebody looks all over a photo for what it hides, and is glad or puzzled.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/game/Master.h"

namespace Jiggum {

class SearchVisualiser : public MasterBehaviour {
 public:
  enum class State { Hidden, Search, Show, Found, NotFound };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { Hide(); }
  void Tick() override;

  // The photo comes, is looked at, and goes again.
  void Search(const engine::Ref<engine::Texture>& photo, bool codeFound);
  void Hide();
  State CurrentState() const { return state_; }

 private:
  void SetState(State state);
  void MoveSearcher();
  engine::Ref<engine::SceneObject> m_Searcher, m_BackgroundButton;  // the button leads back to the camera
  engine::Ref<engine::SpriteRenderer> m_Photo;
  State state_ = State::Hidden;
  bool codeFound_ = false;
  float time_ = 0;
};

}  // namespace Jiggum
