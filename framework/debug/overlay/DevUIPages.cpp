/*
 * Keeps the pages in a vector and their names in a popup, in the same order, so that the popup's
 * index says which page is shown. Adding and removing both end in UpdateNames, which makes the two
 * match again. MakePopup puts in a fresh popup without names: pages added earlier are listed only
 * after the next UpdateNames.
 */
#include "framework/debug/overlay/DevUIPages.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

using namespace engine;

namespace MirelDebug {

void DevUIPages::MakePopup(const PopupStyles& styles) {
  PagesPopup = Popup({0, 0, 300, styles.button->fixedHeight}, {}, styles);
}

// --- Which there are

std::shared_ptr<DevUIPage> DevUIPages::Add(DevUIPage page, bool silent) {
  auto added = std::make_shared<DevUIPage>(std::move(page));
  m_Pages.push_back(added);
  UpdateNames();
  if (silent) return added;
  if (added->ContextObject)
    Log::Info(Format("DevUI: Added Page: {0}", added->Name), added->ContextObject.Get());
  else if (added->ContextGroup)
    Log::Info(Format("DevUI: Added Group Page: {0} ({1} items)", added->Name, added->ContextGroup->size()),
              added->ContextGroup->empty() ? nullptr : added->ContextGroup->front().Get());
  return added;
}

bool DevUIPages::Contains(const std::string& name) const {
  return std::any_of(m_Pages.begin(), m_Pages.end(), [&](const auto& page) { return page->Name == name; });
}

void DevUIPages::Remove(int index) {
  const int count = static_cast<int>(m_Pages.size());
  // A choice at or behind the removed page goes to what will be the last one: of 5 pages, index 3.
  if (PagesPopup.SelectedIndex() >= index) PagesPopup.SetSelectedIndex(std::max(count - 2, 0));
  auto page = m_Pages.begin() + index;
  Log::Warning(Format("DevUI: Removed Page: {0}", (*page)->Name), (*page)->ContextObject.Get());
  m_Pages.erase(page);
  UpdateNames();
}

void DevUIPages::RemoveInvalid() {
  // Backwards, since an erase moves only the pages behind it, which have been looked at already.
  for (int i = static_cast<int>(m_Pages.size()) - 1; i >= m_FirstRemovablePageIndex; --i)
    if (m_Pages[static_cast<size_t>(i)]->IsInvalid()) Remove(i);
}

void DevUIPages::UpdateNames() {
  std::vector<std::string> names;
  for (const auto& page : m_Pages) names.push_back(page->Name);
  PagesPopup.SetListContent(std::move(names));
}

// --- Which is shown

std::shared_ptr<DevUIPage> DevUIPages::Current() const {
  // Needs at least one page.
  const auto& page = m_Pages[static_cast<size_t>(PagesPopup.SelectedIndex())];
  return page->IsInvalid() ? nullptr : page;
}

// An unknown name leaves the choice as it is.
void DevUIPages::Select(const std::string& name) {
  for (size_t i = 0; i < m_Pages.size(); ++i)
    if (m_Pages[i]->Name == name) return PagesPopup.SetSelectedIndex(static_cast<int>(i));
}

}  // namespace MirelDebug
