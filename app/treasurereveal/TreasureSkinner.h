/*
 * Declares a skin as an asset and the component that puts it on. TreasureSkinning is a set of
 * pictures with an explosion template, read through getters; TreasureSkinner keeps the renderers
 * of the chest's parts and a default skin. StartSkinning chooses a skin and SetSkin applies it,
 * and both return the controller of a newly made explosion.
 */
#pragma once
// Dresses the chest for the module that is in it.
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace VornaletBundle {
class MenuModuleLibraryInfo;
}

namespace VornaletBundle::TreasureReveal {

class SplineExplosionController;

// A part that a skin leaves out isn't seen.
class TreasureSkinning : public engine::Asset {
 public:
  using Picture = engine::Ref<engine::Sprite>;
  void Fields(engine::FieldVisitor& f) override;
  // The getters return references into the asset, so a result is valid only as long as the skin
  // is.
  const Picture& Top() const { return m_Top; }
  const Picture& Bottom() const { return m_Bottom; }
  const Picture& TopInside() const { return m_TopInside; }
  const Picture& Lock() const { return m_Lock; }
  const Picture& HoopLocked() const { return m_HoopLocked; }
  const Picture& HoopUnlocked() const { return m_HoopUnlocked; }
  const Picture& LockClip() const { return m_LockClip; }
  const Picture& LeftPiece() const { return m_LeftPiece; }
  const Picture& RightPiece() const { return m_RightPiece; }
  const engine::Ref<engine::SceneObject>& ExplosionTemplate() const { return m_ExplosionTemplate; }

 private:
  Picture m_Top, m_Bottom, m_TopInside, m_Lock, m_HoopLocked, m_HoopUnlocked, m_LockClip, m_LeftPiece,
      m_RightPiece;
  engine::Ref<engine::SceneObject> m_ExplosionTemplate;
};

class TreasureSkinner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // For the first new module that nobody has seen yet.
  engine::Ref<SplineExplosionController> StartSkinning();
  // Another call creates another explosion and doesn't remove the earlier one.
  engine::Ref<SplineExplosionController> SetSkin(
      engine::Ref<TreasureSkinning> skin);  // none: the default one

 private:
  using Slot = engine::Ref<engine::SpriteRenderer>;
  engine::Ref<VornaletBundle::MenuModuleLibraryInfo> m_MenuModuleLibraryInfo;
  // Has to be set wherever an empty skin may come in, since SetSkin reads it without a further
  // check.
  engine::Ref<TreasureSkinning> m_DefaultSkin;
  // Ten slots for nine pictures: m_Lock2 shows the same one as m_Lock.
  Slot m_Top, m_Bottom, m_TopInside, m_Lock, m_Lock2, m_HoopLocked, m_HoopUnlocked, m_LockClip, m_LeftPiece,
      m_RightPiece;
  engine::Ref<engine::SceneObject> m_ExplosionTransform;
};

}  // namespace VornaletBundle::TreasureReveal
