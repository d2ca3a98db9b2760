/*
 * Copies a layer's rank to a touch area's priority, once on enabling and again whenever the layer
 * reports a new depth. Without a layer it does nothing.
 */
#include "framework/play/spare/LayerRankedTouchPriority.h"

#include "engine/core/Fields.h"

using namespace engine;

namespace MirelTouch {

void LayerRankedTouchPriority::Fields(FieldVisitor& f) {
  f("m_Layer", m_Layer);
  f("m_TouchArea", m_TouchArea);
}

MirelCore::Layer* LayerRankedTouchPriority::Layer() {
  if (!m_Layer) m_Layer = GetAbove<MirelCore::Layer>(Inactive::kInclude);
  return m_Layer.Get();
}

void LayerRankedTouchPriority::OnEnable() {
  MirelCore::Layer* layer = Layer();
  if (!layer) return;
  // Enabling twice mustn't leave two subscriptions.
  heard_.End();
  // The event tells just of later changes, so the present rank is set by hand.
  OnDepthChange(layer);
  heard_.To(layer->OnDepthDidChange, this, &LayerRankedTouchPriority::OnDepthChange);
}

void LayerRankedTouchPriority::OnDisable() { heard_.End(); }

void LayerRankedTouchPriority::OnDepthChange(MirelCore::Layer* layer) {
  if (!m_TouchArea) m_TouchArea = GetAbove<TouchArea>(Inactive::kInclude);
  if (m_TouchArea) m_TouchArea->SetPriority(layer->Rank());
}

}  // namespace MirelTouch
