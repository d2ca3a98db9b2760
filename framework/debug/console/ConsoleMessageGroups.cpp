/*
 * Decides which log lines appear as toasts and keeps the choice between runs. A line belongs to a
 * group if the group watches the object that the line is about. The groups stay sorted, and the
 * first one stands in for lines that no other claims. Names, orders and levels are saved; the
 * watched objects are not, so each run has to add them again.
 */
#include "framework/debug/console/ConsoleMessageGroups.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelDebug {

std::string LogTypeName(LogKind kind) {
  static constexpr const char* names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
  // The kind is the index, so the names must stay in the order of LogKind.
  return names[static_cast<size_t>(kind)];
}

ConsoleMessageLevel ConsoleMessage::Level() const {
  switch (LogType) {
    case LogKind::kException:
    case LogKind::kAssert:
      return ConsoleMessageLevel::Exceptions;
    case LogKind::kError:
      return ConsoleMessageLevel::Errors;
    case LogKind::kWarning:
      return ConsoleMessageLevel::Warnings;
    case LogKind::kLog:
      return ConsoleMessageLevel::Messages;
  }
  return ConsoleMessageLevel::None;
}

bool ConsoleMessageGroup::IncludesContext(int32_t context) {
  // Drops objects that are gone, so that the search below can use each target.
  std::erase_if(m_Contexts, [](const Watch& watch) { return !watch.Target(); });
  return std::any_of(m_Contexts.begin(), m_Contexts.end(),
                     [&](const Watch& watch) { return watch.Target()->InstanceId() == context; });
}

// --- Which there are

ConsoleMessageGroup* ConsoleMessageGroups::Find(const std::string& name) {
  auto found = std::find_if(m_Groups.begin(), m_Groups.end(),
                            [&](const ConsoleMessageGroup& group) { return group.Name() == name; });
  return found == m_Groups.end() ? nullptr : &*found;
}

void ConsoleMessageGroups::Insert(ConsoleMessageGroup group) {
  if (Find(group.Name())) return;
  m_Groups.push_back(std::move(group));
  // The exact name comes last to settle names that differ only in case.
  auto key = [](const ConsoleMessageGroup& g) { return std::tuple(g.Order(), ToLower(g.Name()), g.Name()); };
  std::stable_sort(m_Groups.begin(), m_Groups.end(),
                   [&](const auto& a, const auto& b) { return key(a) < key(b); });
}

ConsoleMessageGroup& ConsoleMessageGroups::Add(const std::string& name, Object* context, int order) {
  if (!Find(name)) {
    Insert({name, order});
    Save();
  }
  // Looked up again, because the insert sorts the list and moves its entries. The returned
  // reference is good only until the next insert.
  ConsoleMessageGroup& group = *Find(name);
  if (context && &group != &m_Groups.front()) group.AddContext(*context);
  return group;
}

// --- What appears

void ConsoleMessageGroups::SetToastLevel(const std::string& name, ConsoleMessageLevel level) {
  ConsoleMessageGroup* group = Find(name);
  if (!group) return;
  group->SetToastLevel(level);
  Save();
}

bool ConsoleMessageGroups::IsToastable(const ConsoleMessage& message) {
  bool isGrouped = false;
  // Starts at 1 because the first group is the fallback. One admitting group is enough, but if
  // groups claim the line and none admits it, the fallback isn't asked: a warning (3) in a group
  // at Errors (2) stays hidden even with "Ungrouped" at Messages.
  for (size_t i = 1; message.Context != 0 && i < m_Groups.size(); ++i) {
    if (!m_Groups[i].IncludesContext(message.Context)) continue;
    if (m_Groups[i].Admits(message)) return true;
    isGrouped = true;
  }
  return !isGrouped && !m_Groups.empty() && m_Groups.front().Admits(message);
}

// --- Between two runs

void ConsoleMessageGroups::Save() const {
  Preferences::SetString(kKey, JsonConvert::SerializeObject(Saved{m_Groups}));
}
void ConsoleMessageGroups::EraseSaved() { Preferences::Delete(kKey); }

void ConsoleMessageGroups::Load() {
  if (!Preferences::Has(kKey)) return;
  try {
    for (ConsoleMessageGroup& group :
         JsonConvert::DeserializeObject<Saved>(Preferences::GetString(kKey)).Groups) {
      // A stored number beyond the last level would admit every line, so it becomes None.
      if (group.ToastLevel() > ConsoleMessageLevel::Messages) group.SetToastLevel(ConsoleMessageLevel::None);
      Insert(std::move(group));
    }
  } catch (const std::exception& error) {
    Log::Warning(std::string("DevUI: The saved console groups can't be read: ") + error.what());
  }
}

}  // namespace MirelDebug
