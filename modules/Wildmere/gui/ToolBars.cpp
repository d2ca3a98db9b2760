#include "modules/Wildmere/gui/ToolBars.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Wildmere {

// --- Above the land

void OverViewToolBar::OnStart() {
  for (const ToolEntry& entry : m_Tools) {
    entry.button->OnTap.Add(this, &OverViewToolBar::OnTap);
    entry.button->OnDragOff.Add(this, &OverViewToolBar::OnDragOff);
  }
}

void OverViewToolBar::Show(bool show) {
  for (const ToolEntry& entry : m_Tools) entry.button->Select(show && &entry == &m_Tools[0]);
  ToolController::Instance()->SelectTool(show ? m_Tools[0].tool : nullptr, false);
  m_TreeBar->Show(false);
}

void OverViewToolBar::Choose(const BarButton& button) {
  for (const ToolEntry& entry : m_Tools) {
    entry.button->Select(entry.button == &button);
    if (entry.button == &button) ToolController::Instance()->SelectTool(entry.tool, true);
  }
}

void OverViewToolBar::OnTap(BarButton* button) {
  Choose(*button);
  m_TreeBar->Show(button == m_Tools[0].button.Get() && !m_TreeBar->IsShown());
}
void OverViewToolBar::OnDragOff(BarButton* button, int finger) {
  Choose(*button);
  m_TreeBar->Show(false);
  ToolController::Instance()->BeginDrag(finger);
}

void TreeBar::Fields(FieldVisitor& f) {
  f("m_Species", m_Species), f("m_TreeTool", m_TreeTool), f("m_Icon", m_Icon);
}

void TreeBar::OnStart() {
  for (const SpeciesEntry& entry : m_Species) {
    entry.button->OnPress.Add(this, &TreeBar::OnPress);
    entry.button->OnTap.Add(this, &TreeBar::OnTap);
    entry.button->OnDragOff.Add(this, &TreeBar::OnDragOff);
    entry.button->Select(entry.species == m_TreeTool->SelectedBrush());
  }
}

void TreeBar::Show(bool show) {
  isShown_ = show;
  for (const SpeciesEntry& entry : m_Species) entry.button->Get<GuiElement>()->Show(show);
}

void TreeBar::OnPress(BarButton* button) {
  for (const SpeciesEntry& entry : m_Species) {
    entry.button->Select(entry.button == button);
    if (entry.button != button) continue;
    m_TreeTool->SelectBrush(entry.species);
    m_Icon->Get<Image>()->SetSprite(button->SelectedTarget().Get<Image>()->GetSprite());
  }
}
// Onto the land, unless it slides to the next species.
void TreeBar::OnDragOff(BarButton* button, int finger) {
  CallAfter(0.1f, [this, button, finger] {
    if (!button->IsSelected() || button->IsHeld() || !isShown_) return;
    Show(false);
    ToolController::Instance()->BeginDrag(finger);
  });
}

// --- On the ground

void FoodBar::OnStart() {
  for (const FoodEntry& entry : m_Foods) {
    entry.button->OnPress.Add(this, &FoodBar::OnPress);
    entry.button->OnDragOff.Add(this, &FoodBar::OnDragOff);
  }
}

FoodEntry& FoodBar::EntryOf(const BarButton* button) {
  return *std::find_if(m_Foods.begin(), m_Foods.end(),
                       [&](const FoodEntry& entry) { return entry.button == button; });
}

void FoodBar::OnPress(BarButton* button) {
  FoodEntry& entry = EntryOf(button);
  entry.hop = 1;
  if (entry.shown > 0) return;
  entry.dusty = 1;
  AudioHub::Play("NoFoodLeft");
}

void FoodBar::OnDragOff(BarButton* button, int finger) {
  m_FoodTool->SelectFood(EntryOf(button).food);
  ToolController::Instance()->SelectTool(m_FoodTool, true);
  ToolController::Instance()->BeginDrag(finger);
}

static void ShowDust(FoodEntry& entry) {
  if (entry.dusty <= 0) return;
  entry.dusty = std::max(0.0f, entry.dusty - 1.6f * Time::DeltaTime());
  entry.dust->SetRendererColor(Color::White().WithAlpha(entry.dusty));
  entry.dust->Owner().SetLocalScale(0.4f + 0.9f * EaseOut(Easing::kCubic, 1 - entry.dusty));
  entry.dust->Owner().SetLocalPosition({0, 10 + 70 * (1 - entry.dusty), 0});
}

// A box hops when something comes in or goes out. Food that is brought back over its box goes in again.
void FoodBar::OnFrame() {
  for (FoodEntry& entry : m_Foods) {
    const int count = FoodInventoryController::Instance()->Count(entry.food);
    if (count != entry.shown) {
      entry.shown = count;
      entry.hop = 1;
      for (size_t i = 0; i < entry.items.size(); ++i) entry.items[i]->SetActive(static_cast<int>(i) < count);
    }
    if (m_FoodTool->IsDragging(entry.food) &&
        RectTransform::Of(&entry.button->Owner())
            ->ContainsScreenPoint(m_FoodTool->FoodTouchPosition(), nullptr))
      m_FoodTool->ReleaseFood();
    ShowDust(entry);
    if (entry.hop <= 0) continue;
    entry.hop = std::max(0.0f, entry.hop - Time::DeltaTime() * 2.5f);
    entry.button->SelectedTarget().SetLocalEulerAngles({0, 0, 8 * entry.hop * std::sin(entry.hop * 18)});
    entry.button->SelectedTarget().SetLocalScale(
        {1 + 0.1f * std::sin(entry.hop * kPi), 1 - 0.12f * std::sin(entry.hop * kPi), 1});
  }
}

}  // namespace Wildmere
