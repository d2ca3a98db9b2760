/*
 * Sets the root's anchors to the safe area, as shares of the canvas's size in pixels, and can put
 * the first anchors back. Both ways begin with Initialize, so that those are noted before anything
 * moves them.
 */
#include "framework/pictures/canvas/SafeAreaCanvasResizer.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace MirelUI {

void SafeAreaCanvasResizer::Fields(FieldVisitor& f) {
  f("m_RootRectTransform", m_RootRectTransform);
  f("m_Canvas", m_Canvas);
}

Ref<Canvas> SafeAreaCanvasResizer::Canvas() {
  if (!m_Canvas) m_Canvas = GetAbove<engine::Canvas>(Inactive::kInclude);
  if (!m_Canvas) Log::Error("Failed to find Canvas that was attached or attached to the parent.", this);
  return m_Canvas;
}

void SafeAreaCanvasResizer::Initialize() {
  // Later calls stop here; they would otherwise note the resized anchors as the starting ones.
  if (std::exchange(m_IsInitialized, true) || !m_RootRectTransform) return;
  StartingAnchorMin = m_RootRectTransform->AnchorMin();
  StartingAnchorMax = m_RootRectTransform->AnchorMax();
}

void SafeAreaCanvasResizer::ResizeRootToSafeArea() {
  Initialize();
  Ref<engine::Canvas> canvas = Canvas();
  if (!m_RootRectTransform || !canvas) return;
  Rect safe = Screen::SafeArea();
  Vector2 size = canvas->PixelRect().Size();
  // On a canvas 2000 pixels wide, a safe area from 100 to 1900 gives anchors of 0.05 and 0.95.
  if (size.x > 0 && size.y > 0)
    m_RootRectTransform->SetAnchors({safe.x / size.x, safe.y / size.y},
                                    {safe.XMax() / size.x, safe.YMax() / size.y});
}

void SafeAreaCanvasResizer::ResetRootToNotUseSafeArea() {
  Initialize();
  if (m_RootRectTransform) m_RootRectTransform->SetAnchors(StartingAnchorMin, StartingAnchorMax);
}

}  // namespace MirelUI
