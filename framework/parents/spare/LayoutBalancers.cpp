/*
 * Regroups the active items of a screen, or shows a closing card, whenever the view has finished
 * repainting and, if so set, on enabling. The base class supplies these triggers and calls
 * BalanceLayout, which each subclass fills in. Items move by getting a new parent and going last
 * there, so the order of the moves becomes their order in the row.
 */
#include "framework/parents/spare/LayoutBalancers.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroup.h"

using namespace engine;

namespace MirelStore {

using Objects = std::vector<Ref<SceneObject>>;

static Objects ChildrenOf(const SceneObject& parent) {
  return {parent.Children().begin(), parent.Children().end()};
}
static void MoveTo(SceneObject& parent, SceneObject& object) {
  object.SetParent(&parent, KeepPose::kLocal);
  object.SetAsLastSibling();
}

void LayoutBalancer::OnCreate() {
  Ref<LayoutBalancer> self(this);
  ViewListener::Of(*this).ViewRepaintCompletedImpl = [self](View&) {
    if (self) self->BalanceLayout();
  };
}
void LayoutBalancer::OnEnable() {
  if (m_ExecuteOnEnable) BalanceLayout();
}

// --- So many a row

void PortfolioRowLayoutBalancer::Fields(FieldVisitor& f) {
  LayoutBalancer::Fields(f);
  f("m_NumberOfItemsPerRow", m_NumberOfItemsPerRow);
  f("m_ComingSoonCard", m_ComingSoonCard), f("m_ComingSoonText", m_ComingSoonText);
}

bool PortfolioRowLayoutBalancer::IsExtra(const SceneObject& object) const {
  return m_ComingSoonCard == &object || m_ComingSoonText == &object;
}
void PortfolioRowLayoutBalancer::Find() {
  for (const Ref<SceneObject>& child : ChildrenOf(Owner())) {
    if (!IsExtra(*child)) (child->Get<HorizontalLayoutGroup>() ? m_Rows : m_Spacers).push_back(child);
  }
  for (const Ref<SceneObject>& row : m_Rows)
    for (const Ref<SceneObject>& item : ChildrenOf(*row))
      if (!IsExtra(*item)) m_Items.push_back(item);
}

void PortfolioRowLayoutBalancer::BalanceLayout() {
  // Found only while no rows are known, so later passes keep the items' first order, wherever they
  // have been moved since.
  if (m_Rows.empty()) Find();
  size_t row = 0;
  int count = 0;
  for (const Ref<SceneObject>& item : m_Items) {
    if (!item || !item->IsActive() || row >= m_Rows.size()) continue;
    MoveTo(*m_Rows[row], *item);
    if (++count < m_NumberOfItemsPerRow) continue;
    ++row;
    count = 0;
  }
  // The last row has room only if it was begun and not filled. At 2 a row, 5 items end with row 2
  // and count 1, so three rows are used; 4 items end with row 2 and count 0, so two are.
  bool hasRoom = count > 0;
  size_t used = row + hasRoom;
  // Spacer i lies between rows i and i + 1, so three used rows show spacers 0 and 1.
  for (size_t i = 0; i < m_Spacers.size(); ++i) m_Spacers[i]->SetActive(i + 2 <= used);
  if (m_ComingSoonCard) {
    if (hasRoom) MoveTo(*m_Rows[row], *m_ComingSoonCard);
    m_ComingSoonCard->SetActive(hasRoom);
  }
  if (m_ComingSoonText) m_ComingSoonText->SetActive(!hasRoom);
}

// --- Always the same rows

void PortfolioFixedRowQuantityLayoutBalancer::Fields(FieldVisitor& f) {
  LayoutBalancer::Fields(f);
  f("m_Rows", m_Rows);
}

void PortfolioFixedRowQuantityLayoutBalancer::BalanceLayout() {
  // Gathered before anything moves, or an item moved to a later row would be met again there.
  Objects items;
  for (const Ref<SceneObject>& row : m_Rows)
    for (const Ref<SceneObject>& item : ChildrenOf(*row))
      if (item->IsActive()) items.push_back(item);
  size_t next = 0;
  for (size_t row = 0; row < m_Rows.size(); ++row) {
    // The first rows take one more each until the remainder is used up: 7 items in 3 rows give 3,
    // 2 and 2.
    size_t share = items.size() / m_Rows.size() + (row < items.size() % m_Rows.size());
    for (size_t i = 0; i < share; ++i) MoveTo(*m_Rows[row], *items[next++]);
  }
}

// --- A grid of two columns

void PortfolioGridLayoutBalancer::Fields(FieldVisitor& f) {
  LayoutBalancer::Fields(f);
  f("m_ComingSoonCard", m_ComingSoonCard);
}

void PortfolioGridLayoutBalancer::BalanceLayout() {
  if (!m_ComingSoonCard) return;
  if (m_Items.empty()) m_Items = ChildrenOf(Owner());
  // The card may be a child of the same parent, and counting it would turn odd into even.
  std::erase(m_Items, m_ComingSoonCard);
  auto shown = std::count_if(m_Items.begin(), m_Items.end(),
                             [](const Ref<SceneObject>& item) { return item && item->IsActive(); });
  m_ComingSoonCard->SetActive(shown % 2);
  if (shown % 2) MoveTo(Owner(), *m_ComingSoonCard);
}

}  // namespace MirelStore
