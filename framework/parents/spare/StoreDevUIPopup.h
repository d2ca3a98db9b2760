/*
 * Declares dropdowns for the developers' overlay and a group that stands in for several of them
 * behind the same interface, so a group can also hold groups. A plain popup works on option
 * indices and meets its surroundings through two delegates, one that takes an index and one that
 * returns one. The template on top binds both to the mock presets of one type and listens to the
 * provider's event, so its selection follows a preset changed elsewhere.
 */
#pragma once
// Choices on the store's pages in the developers' overlay. What is chosen counts once it is applied; until
// then its box is green.
#include <memory>
#include <string>
#include <vector>

#include "framework/debug/overlay/Popup.h"
#include "framework/parents/dev/mocks/MockDefaultValueUtil.h"

namespace MirelStore {

class IStoreDevUIPopup {
 public:
  virtual ~IStoreDevUIPopup() = default;
  engine::Event<> OnValueUpdatedAction, OnValueAppliedAction;
  virtual void Draw() = 0;
  virtual void DrawInsideContainer(const engine::Rect& container, engine::Vector2 scroller) = 0;
  virtual void DrawOutsideContainer(const engine::Rect& container, engine::Vector2 scroller) = 0;
  virtual void ApplyValue() = 0;
};

class StoreDevUIPopup : public IStoreDevUIPopup {
 public:
  StoreDevUIPopup(std::string displayName, std::vector<std::string> optionNames, int width,
                  engine::Delegate<void(int)> onApplySelectionAction = {},
                  engine::Delegate<int()> getDefaultValueFunc = {});
  void Draw() override;
  void DrawInsideContainer(const engine::Rect& container, engine::Vector2 scroller) override;
  void DrawOutsideContainer(const engine::Rect& container, engine::Vector2 scroller) override;
  void ApplyValue() override;
  MirelDebug::Popup& Popup();
  // Compares indices, not events: choosing another option and then going back to the last one
  // counts as no change.
  bool ValueWasUpdated() { return Popup().SelectedIndex() != m_LastSelectedIndex; }

 private:
  template <class F>
  void DrawRow(const F& drawPopup);
  std::string m_DisplayName;
  std::vector<std::string> m_OptionNames;
  int m_PopupWidth, m_LastSelectedIndex = 0;
  // This and the next one may be empty, since the constructor defaults both to {}.
  engine::Delegate<void(int)> m_OnApplySelectionAction;
  engine::Delegate<int()> m_GetDefaultValueFunc;
  std::unique_ptr<MirelDebug::Popup> m_Popup;
};

class StoreDevUIPopupGroup : public IStoreDevUIPopup {
 public:
  StoreDevUIPopupGroup(std::string label, bool showApplyButton)
      : m_Label(std::move(label)), m_ShowApplyButton(showApplyButton) {}
  void Add(std::shared_ptr<IStoreDevUIPopup> popup);
  void Draw() override;
  void DrawInsideContainer(const engine::Rect& container, engine::Vector2 scroller) override;
  void DrawOutsideContainer(const engine::Rect& container, engine::Vector2 scroller) override;
  void ApplyValue() override;

 private:
  // Raises the group's own event, so a listener has to know only the group and not what it holds.
  void OnPopupValueUpdated() { OnValueUpdatedAction(); }
  std::vector<std::shared_ptr<IStoreDevUIPopup>> m_Popups;
  std::string m_Label;
  bool m_ShowApplyButton;
};

// Chooses the preset of a type that can be mocked.
template <class T>
class DefaultValueProviderPopup : public StoreDevUIPopup {
 public:
  // The lambda passes the index on as it comes, so the labels must stand in the same order as the
  // presets.
  explicit DefaultValueProviderPopup(const std::string& displayName)
      : StoreDevUIPopup(
            displayName, MockDefaultValueUtil::GetDefaultValueProvider<T>().DefaultValueLabels(), 400,
            [](int index) { MockDefaultValueUtil::SetDefaultValue<T>(index); },
            &MockDefaultValueUtil::GetDefaultValueIndex<T>) {
    Changed().Add(this, &DefaultValueProviderPopup::OnSelectedDefaultValueChanged);
  }
  // The provider is reached through a static call and isn't owned here; a handler left in its
  // event could be called on a destroyed popup.
  ~DefaultValueProviderPopup() override {
    Changed().Remove(this, &DefaultValueProviderPopup::OnSelectedDefaultValueChanged);
  }

 private:
  static engine::Event<int>& Changed() {
    return MockDefaultValueUtil::GetDefaultValueProvider<T>().OnSelectedDefaultValueChangedAction;
  }
  void OnSelectedDefaultValueChanged(int index) { Popup().SetSelectedIndex(index); }
};

}  // namespace MirelStore
