#pragma once
// Little pictures over the animals' heads: a surprise, or a dream of food. They take turns.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class Popup final : public engine::Component {
 public:
  using Object = engine::Ref<engine::SceneObject>;
  using MeshRef = engine::Ref<engine::Mesh>;
  using TextureRef = engine::Ref<engine::Texture>;
  using Vector3 = engine::Vector3;
  enum class State { Showing, Idle, Hiding };
  void Fields(engine::FieldVisitor& f) override {
    f("PopInCurve", PopInCurve), f("PopOutCurve", PopOutCurve);
  }
  void OnCreate() override;
  void OnLateFrame() override;

  // For so many seconds; `p` is how far it is from whom it follows. Without a mesh it has its own.
  void Pop(const Object& follow, const Vector3& p, float delay, float duration, float speed, float maxScale,
           const TextureRef& tex, const MeshRef& mesh);
  // Until it is hidden.
  void Show(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
            const TextureRef& tex, const MeshRef& mesh);
  void Hide() { cancelFlag_ = true; }
  void Stop() { cancelFlag_ = true; }
  const Object& Follow() const { return follow_; }
  const TextureRef& Tex() const { return tex_; }
  bool Showing() const { return showing_; }

 private:
  void Begin(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
             const TextureRef& tex, const MeshRef& mesh);
  void ShrinkOut();
  bool PopInUpdate(float progress);
  bool PopOutUpdate(float progress);
  engine::Routine DelayCO(float lifetime);

  engine::Curve PopInCurve = engine::Curve::Ease(0, 1), PopOutCurve = engine::Curve::Ease(0, 1);
  engine::Ref<engine::MeshRenderer> rend_;
  MeshRef orgMesh_;
  Object follow_;
  TextureRef tex_;
  Vector3 offset_;
  float maxScale_ = 1, speed_ = 1, fromScale_ = 0;
  bool showing_ = false, cancelFlag_ = false, poping_ = false;  // the last one: for some time only
  State state_ = State::Idle;
};

class PopupPool final : public Toolkit::SingleBehaviour<PopupPool> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("MaxPopups", MaxPopups), f("Popup", Template); }
  void OnStart() override;
  void Pop(const Popup::Object& follow, const engine::Vector3& pos, const Popup::TextureRef& tex, float delay,
           float duration, float speed, float scale, const Popup::MeshRef& model);
  engine::Ref<Popup> Show(const Popup::Object& follow, const engine::Vector3& pos,
                          const Popup::TextureRef& tex, float delay, float speed, float scale,
                          const Popup::MeshRef& model);
  bool RemoveAll(const Popup::Object& transform);  // false: nothing followed it
  bool AnyShowsTexture(const Popup::TextureRef& tex) const;

 private:
  Popup& Next();
  int MaxPopups = 10;
  engine::Ref<Popup> Template;
  std::vector<engine::Ref<Popup>> popups_;
  size_t popupI = 0;
};

}  // namespace Wildmere
