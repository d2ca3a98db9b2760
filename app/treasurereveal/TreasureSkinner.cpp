/*
 * Picks a skin for the chest and puts its pictures on the chest's sprite renderers. StartSkinning
 * asks the library for an undiscovered module and hands that module's skin, or an empty reference,
 * to SetSkin. SetSkin puts the default in place of an empty skin, fills the slots and creates the
 * explosion, whose controller goes back to the caller. TreasureSkinning supplies the pictures and
 * the explosion template, TreasureSkinner the renderers that take them.
 */
#include "app/treasurereveal/TreasureSkinner.h"

#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "app/treasurereveal/SplineExplosionController.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace VornaletBundle::TreasureReveal {

void TreasureSkinning::Fields(FieldVisitor& f) {
  f("m_Top", m_Top), f("m_Bottom", m_Bottom), f("m_TopInside", m_TopInside), f("m_Lock", m_Lock);
  f("m_HoopLocked", m_HoopLocked), f("m_HoopUnlocked", m_HoopUnlocked), f("m_LockClip", m_LockClip);
  f("m_LeftPiece", m_LeftPiece), f("m_RightPiece", m_RightPiece),
      f("m_ExplosionTemplate", m_ExplosionTemplate);
}

void TreasureSkinner::Fields(FieldVisitor& f) {
  f("m_MenuModuleLibraryInfo", m_MenuModuleLibraryInfo), f("m_DefaultSkin", m_DefaultSkin);
  f("m_Top", m_Top), f("m_Bottom", m_Bottom), f("m_TopInside", m_TopInside), f("m_Lock", m_Lock),
      f("m_Lock2", m_Lock2);
  f("m_HoopLocked", m_HoopLocked), f("m_HoopUnlocked", m_HoopUnlocked), f("m_LockClip", m_LockClip);
  f("m_LeftPiece", m_LeftPiece), f("m_RightPiece", m_RightPiece),
      f("m_ExplosionTransform", m_ExplosionTransform);
}

Ref<SplineExplosionController> TreasureSkinner::StartSkinning() {
  Ref<MenuModuleInfo> module =
      m_MenuModuleLibraryInfo ? m_MenuModuleLibraryInfo->GetUndiscoveredModule() : Ref<MenuModuleInfo>();
  // Having no library and having no undiscovered module end alike: in an empty reference, which
  // SetSkin turns into the default skin.
  return SetSkin(module ? module->ViewAssets().m_TreasureSkin.As<TreasureSkinning>()
                        : Ref<TreasureSkinning>());
}

Ref<SplineExplosionController> TreasureSkinner::SetSkin(Ref<TreasureSkinning> skin) {
  if (!skin) skin = m_DefaultSkin;
  // The pairs hold references, not copies, so the skin has to outlive the loop; the parameter sees
  // to that. m_Lock and m_Lock2 both get the one Lock picture.
  const std::pair<const Slot&, const Ref<Sprite>&> parts[] = {{m_Top, skin->Top()},
                                                              {m_Bottom, skin->Bottom()},
                                                              {m_TopInside, skin->TopInside()},
                                                              {m_Lock, skin->Lock()},
                                                              {m_Lock2, skin->Lock()},
                                                              {m_HoopLocked, skin->HoopLocked()},
                                                              {m_LockClip, skin->LockClip()},
                                                              {m_HoopUnlocked, skin->HoopUnlocked()},
                                                              {m_LeftPiece, skin->LeftPiece()},
                                                              {m_RightPiece, skin->RightPiece()}};
  // Only an unset slot is skipped. An empty picture is still passed on, so that a part of the skin
  // before doesn't stay on the chest.
  for (const auto& [slot, picture] : parts)
    if (slot) slot->SetSprite(picture);
  return Instantiate(skin->ExplosionTemplate(), m_ExplosionTransform.Get())->Get<SplineExplosionController>();
}

}  // namespace VornaletBundle::TreasureReveal
