#pragma once
// The pages of the developers' overlay, and which of them is shown.
#include <memory>
#include <string>
#include <vector>

#include "framework/debug/overlay/DevUIPage.h"
#include "framework/debug/overlay/Popup.h"

namespace MirelDebug {

class DevUIPages {
 public:
  void MakePopup(const PopupStyles& styles);
  std::shared_ptr<DevUIPage> Add(DevUIPage page, bool silent);
  void KeepThoseForGood() { m_FirstRemovablePageIndex = static_cast<int>(m_Pages.size()); }
  bool Contains(const std::string& name) const;
  void RemoveInvalid();
  void RemoveCurrent() { Remove(PagesPopup.SelectedIndex()); }

  std::shared_ptr<DevUIPage> Current() const;  // none when it has just lost its object
  bool IsCurrentRemovable() const { return PagesPopup.SelectedIndex() >= m_FirstRemovablePageIndex; }
  void Select(const std::string& name);
  Popup PagesPopup;

 private:
  void Remove(int index);
  void UpdateNames();
  std::vector<std::shared_ptr<DevUIPage>> m_Pages;
  int m_FirstRemovablePageIndex = 0;
};

}  // namespace MirelDebug
