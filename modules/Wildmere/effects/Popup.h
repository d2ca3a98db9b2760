#pragma once
// Little pictures over the animals' heads: a surprise, or a dream of food. They take turns.
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class Popup final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;
  // For so many seconds, or until it is hidden. Without a picture it is a surprise.
  void Show(engine::SceneObject& follow, const engine::Ref<engine::Sprite>& picture, float seconds = 1e9f);
  void Hide() { left_ = 0; }
  bool Follows(const engine::SceneObject& object) const { return follow_ == &object; }
  const engine::Ref<engine::Sprite>& Picture() const { return picture_; }

 private:
  engine::Ref<engine::SceneObject> m_Bubble, m_Surprise;
  engine::Ref<engine::SpriteRenderer> m_Picture;
  engine::Ref<engine::SceneObject> follow_;
  engine::Ref<engine::Sprite> picture_;
  float shown_ = 0, left_ = 0;
};

class PopupPool final : public Toolkit::SingleBehaviour<PopupPool> {
 public:
  using Sprite = engine::Ref<engine::Sprite>;
  void Fields(engine::FieldVisitor& f) override { f("m_MaxPopups", m_MaxPopups), f("m_Popup", m_Popup); }
  void OnStart() override;
  void Pop(engine::SceneObject& follow) { Next().Show(follow, nullptr, 1.2f); }
  engine::Ref<Popup> Show(engine::SceneObject& follow, const Sprite& picture);
  bool AnyShows(const Sprite& picture) const;

 private:
  Popup& Next();
  int m_MaxPopups = 10;
  engine::Ref<Popup> m_Popup;  // template
  std::vector<engine::Ref<Popup>> popups_;
  size_t next_ = 0;
};

}  // namespace Wildmere
