#pragma once
// Parents can let a toy start over. The toy itself erases what it has saved, when it is played next: all it
// gets from here is a stored flag.
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/screens/views/ActionView.h"

namespace VornaletBundle {

class EraseSavedProgressView : public MirelStore::ActionView {
 public:
  void InitializeDummyValues() override;
  std::string ToyName;

 protected:
  std::string GetBodyText() const override;
  std::string GetPrimaryButtonText() const override;
};

// The button of one toy. It asks before it does anything.
class EraseSavedProgressButtonDataProvider : public engine::Component,
                                             public MirelParentsArea::IButtonDataProvider,
                                             public MirelParentsArea::IPrimaryTextDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_DisplayName", m_DisplayName), f("m_PlayerPrefsKey", m_PlayerPrefsKey);
  }
  std::string PrimaryText() const override { return m_DisplayName; }
  void OnClick() override;

 private:
  void OnPrimaryAction();
  std::string m_DisplayName, m_PlayerPrefsKey;
};

}  // namespace VornaletBundle
