/*
 * Most setters only mark what has changed. RebuildNow then fills the mesh, lets the modifiers on
 * the object change it and measures the result. Rebuilding and a changed material both raise
 * meshVersion_. Fades leave the mesh alone: they move a separate renderer colour, at once or over
 * several frames.
 */
#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiLayout.h"

namespace engine {

void Graphic::Fields(FieldVisitor& f) {
  f("m_Color", m_Color);
  f("m_Material", m_Material);
  f("m_RaycastTarget", m_RaycastTarget);
  f("m_Maskable", m_Maskable);
}

void Graphic::OnEnable() {
  GetRectTransform();
  Canvas::MarkTreeChanged(Owner());
  MarkDirty();
}

void Graphic::OnDisable() {
  drawn_ = {};  // keeps no textures
  Canvas::MarkTreeChanged(Owner());
  MarkLayoutDirty();
}

void Graphic::OnLoaded() {
  MarkGeometryDirty();
  MarkMaterialDirty();
}
void Graphic::OnRectChanged() { MarkGeometryDirty(); }
void Graphic::OnParentChanged() { Canvas::MarkTreeChanged(Owner()); }

void Graphic::SetColor(const Color& color) {
  if (m_Color == color) return;
  m_Color = color;
  MarkGeometryDirty();
}

void Graphic::SetMaterial(Ref<Material> material) {
  if (m_Material == material) return;
  m_Material = std::move(material);
  MarkMaterialDirty();
}

void Graphic::SetMaskable(bool maskable) {
  m_Maskable = maskable;
  Canvas::MarkTreeChanged(Owner());
}

void Graphic::MarkGeometryDirty() {
  // Set before listeners are called, so one that calls RebuildNow gets the new mesh.
  geometryDirty_ = true;
  if (!GeometryDirtied.Empty()) GeometryDirtied();
}

void Graphic::MarkMaterialDirty() { ++meshVersion_; }

void Graphic::MarkLayoutDirty() {
  if (Owner().IsActive()) UiLayout::MarkChanged(GetRectTransform());
  if (!LayoutDirtied.Empty()) LayoutDirtied();
}

void Graphic::FillMesh(UiMesh& mesh) { mesh.AddQuad(GetRectTransform().GetRect(), {0, 0, 1, 1}, m_Color); }

void Graphic::RebuildNow() {
  if (!geometryDirty_) return;
  // Cleared before filling, so a change marked while FillMesh or a modifier runs leads to another
  // rebuild and isn't lost.
  geometryDirty_ = false;
  ++meshVersion_;
  mesh_.Clear();
  try {
    FillMesh(mesh_);
    // Disabled modifiers are skipped, and each gets the mesh as the one before left it.
    for (Component* component : Owner().Components())
      if (auto modifier = dynamic_cast<IMeshModifier*>(component); modifier && component->Enabled())
        modifier->ModifyMesh(mesh_);
  } catch (...) {
    // After an exception the mesh stays empty rather than half filled.
    ReportException(this);
    mesh_.Clear();
  }
  Vector2 low, high;
  // Starting from zero instead would stretch a mesh from 50 to 80 into bounds from 0 to 80.
  if (!mesh_.vertices.empty()) low = high = mesh_.vertices[0].position.XY();
  // One vertex with some alpha makes this false; an empty mesh leaves it true.
  seeThrough_ = true;
  for (const UiVertex& v : mesh_.vertices) {
    seeThrough_ &= v.color.a == 0;
    low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y)};
    high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y)};
  }
  meshBounds_ = {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Graphic::Hits(Vector2 local) const { return GetRectTransform().GetRect().Contains(local); }

void Graphic::FadeColor(const Color& to, float seconds, bool ignoreTimeScale, bool withAlpha) {
  StartFade(to, seconds, ignoreTimeScale, true, withAlpha);
}

void Graphic::FadeAlpha(float to, float seconds, bool ignoreTimeScale) {
  // The black is never used, since the colour part is switched off.
  StartFade({0, 0, 0, to}, seconds, ignoreTimeScale, false, true);
}

void Graphic::StartFade(const Color& to, float seconds, bool ignoreTimeScale, bool withColor,
                        bool withAlpha) {
  // Two fades running together would both write the renderer's colour. A graphic that isn't active
  // and enabled takes the final colour at once.
  fade_.Stop();
  if (!IsActiveAndEnabled()) seconds = 0;
  if (seconds > 0) {
    fade_ = StartRoutine(Fade(to, seconds, ignoreTimeScale, withColor, withAlpha));
  } else {
    if (withColor) rendererColor_ = to.WithAlpha(rendererColor_.a);
    if (withAlpha) rendererColor_.a = to.a;
  }
}

Routine Graphic::Fade(Color to, float seconds, bool ignoreTimeScale, bool withColor, bool withAlpha) {
  Color from = rendererColor_;
  // A part that isn't to fade gets its starting value as its goal, so blending leaves it as it is.
  if (!withColor) to = from.WithAlpha(to.a);
  if (!withAlpha) to.a = from.a;
  // A fade of 0.5 seconds in frames of 0.2 shows 0, 0.4 and 0.8 of the way. The next step passes
  // the end, and the line after the loop sets the exact goal.
  for (float elapsed = 0; elapsed < seconds;) {
    rendererColor_ = Lerp(from, to, elapsed / seconds);
    co_await NextFrame();
    elapsed += ignoreTimeScale ? Time::UnscaledDeltaTime() : Time::DeltaTime();
  }
  rendererColor_ = to;
}

}  // namespace engine
