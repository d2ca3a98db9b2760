/*
 * Declares the finger tools that shape ground, plant trees and cut them. They hold only their
 * settings and what a stroke needs between two calls, such as the last point and the planting
 * timer, while ground and trees are changed through NatureController and TreeController.
 */
#pragma once
// What the child changes the land with.
#include "engine/render/TrailRenderer.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/plants/TreeController.h"
#include "modules/Wildmere/tools/ToolController.h"

namespace Wildmere {

// Raises the ground ahead of the finger; digs with a strength below 0.
class RaiseTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Selected(bool byUser) override;
  void Begin(Touch& touch) override;
  void Continue(Touch& touch) override;

 private:
  // With these defaults a step of 1 raises the ground 1.5 ahead of the finger at strength 0.5.
  float m_Radiance = 8, m_Strength = 1, m_SmoothStrength = 0.5f, m_Resistance = 0.5f, m_FingerOffset = 3,
        m_DistanceThreshold = 0.1f;
  engine::Ref<AnimalPopulation> m_AnimalPopulation;  // who likes that
  engine::Vector3 last_;
  AudioHub::Source land_, water_;
};

// Plants around the finger, and tends what it has planted.
class TreeTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Selected(bool byUser) override;
  void Begin(Touch& touch) override;
  void Continue(Touch& touch) override;
  void End() override;
  void SelectBrush(TreeCategory species);
  TreeCategory SelectedBrush() const { return m_DefaultBrush; }

 private:
  void Tend(const engine::Vector3& at, float seconds);
  void Plant(const engine::Vector3& at);
  TreeCategory m_DefaultBrush = TreeCategory::Birch;
  engine::Vector3 last_;
  // Seconds until the next tree may be planted; 0 or less means now.
  float placeTimer_ = 0;
  AudioHub::Source growing_;
};

// Cuts trees within m_RadianSize of the finger on Begin() and on each Continue(), while a trail
// follows it. End() only stops the trail from emitting.
class RemoveTreeTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_RadianSize", m_RadianSize), f("m_Trail", m_Trail); }
  void Selected(bool byUser) override;
  void Begin(Touch& touch) override;
  void Continue(Touch& touch) override;
  void End() override { m_Trail->SetEmitting(false); }

 private:
  float m_RadianSize = 2;
  engine::Ref<engine::TrailRenderer> m_Trail;
  AudioHub::Source swish_;
};

}  // namespace Wildmere
