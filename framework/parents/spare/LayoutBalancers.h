#pragma once
// Where rules hide some items of a screen, the others still form tidy rows: once all of a repaint is done.
#include <vector>

#include "engine/ui/GridLayoutGroup.h"
#include "framework/parents/screens/views/ViewListener.h"

namespace MirelStore {

class LayoutBalancer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ExecuteOnEnable", m_ExecuteOnEnable); }
  void OnCreate() override;
  void OnEnable() override;
  virtual void BalanceLayout() = 0;

 private:
  bool m_ExecuteOnEnable = false;
};

// So many items a row, with separators between rows; a card says "more to come" where the last row has room.
class PortfolioRowLayoutBalancer : public LayoutBalancer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void BalanceLayout() override;

 private:
  bool IsExtra(const engine::SceneObject& object) const;
  void Find();
  int m_NumberOfItemsPerRow = 2;
  engine::Ref<engine::SceneObject> m_ComingSoonCard, m_ComingSoonText;
  std::vector<engine::Ref<engine::SceneObject>> m_Rows, m_Spacers, m_Items;
};

// Always the same rows, as evenly filled as can be.
class PortfolioFixedRowQuantityLayoutBalancer : public LayoutBalancer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void BalanceLayout() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> m_Rows;
};

// An odd number of items is followed by a card that says "more to come".
class PortfolioGridLayoutBalancer : public LayoutBalancer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void BalanceLayout() override;

 private:
  engine::Ref<engine::SceneObject> m_ComingSoonCard;
  std::vector<engine::Ref<engine::SceneObject>> m_Items;
};

}  // namespace MirelStore
