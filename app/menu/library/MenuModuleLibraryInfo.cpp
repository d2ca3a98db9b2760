/*
 * Filters the configured modules by their visibility rules and picks the one to propose. The
 * lookups share VisibleModules() and keep the configured order, so the first match wins. What has
 * been played or discovered lives in Preferences under keys built from the module's identifier,
 * not in this asset. GetRandomModule() ties these together, and it changes state: proposing a new
 * module marks it as discovered.
 */
#include "app/menu/library/MenuModuleLibraryInfo.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/device/Preferences.h"

using namespace engine;

namespace VornaletBundle {

static constexpr const char* kDefaultModule = "Simmerly";
// "Simmerly" gives "Mirel.Menu.ModuleRandomization.Simmerly". A module whose identifier changes
// therefore counts as unplayed again.
static std::string PlayedKey(const MenuModuleInfo& module) {
  return "Mirel.Menu.ModuleRandomization." + module.Identifier();
}
static std::string DiscoveredKey(const MenuModuleInfo& module) {
  return "Mirel.Menu.ModuleRandomization.IsNew.Discovered." + module.Identifier();
}

std::vector<MenuModuleLibraryInfo::Module> MenuModuleLibraryInfo::AllModules() const {
  std::vector<Module> modules;
  for (const MenuModuleConfig& config : m_MenuModuleConfigs)
    if (config.m_MenuModule) modules.push_back(config.m_MenuModule);
  return modules;
}

// The rules are asked on each call, so two calls may differ when a rule's answer has changed in
// between.
std::vector<MenuModuleLibraryInfo::Module> MenuModuleLibraryInfo::VisibleModules() const {
  std::vector<Module> modules;
  for (const MenuModuleConfig& config : m_MenuModuleConfigs)
    if (config.m_MenuModule &&
        (!config.m_VisibilityRule || config.m_VisibilityRule->IsEligible(config.m_MenuModule->Identifier())))
      modules.push_back(config.m_MenuModule);
  return modules;
}

template <class F>
static MenuModuleLibraryInfo::Module First(const std::vector<MenuModuleLibraryInfo::Module>& modules,
                                           const F& matches) {
  auto found = std::find_if(modules.begin(), modules.end(), matches);
  return found == modules.end() ? MenuModuleLibraryInfo::Module() : *found;
}

MenuModuleLibraryInfo::Module MenuModuleLibraryInfo::GetDefaultMenuModule() const {
  std::vector<Module> visible = VisibleModules();
  Module kitchen = First(visible, [](const Module& m) { return m->Identifier() == kDefaultModule; });
  // Without the default module the first visible one steps in; with nothing visible the empty
  // reference is returned.
  return kitchen || visible.empty() ? kitchen : visible[0];
}

MenuModuleLibraryInfo::Module MenuModuleLibraryInfo::GetMenuModule(const std::string& identifier) const {
  Module module = First(VisibleModules(), [&](const Module& m) {
    // Case matters here, unlike in MenuController's map. An empty identifier matches nothing and
    // so ends at the default module.
    return !identifier.empty() && m->Identifier() == identifier;
  });
  return module ? module : GetDefaultMenuModule();
}

MenuModuleLibraryInfo::Module MenuModuleLibraryInfo::GetUndiscoveredModule() const {
  return First(VisibleModules(), [](const Module& m) { return m->IsNew() && !IsModuleDiscovered(m.Get()); });
}

MenuModuleLibraryInfo::RandomModuleResponse MenuModuleLibraryInfo::GetRandomModule() {
  std::vector<Module> visible = VisibleModules();
  if (Module fresh = GetUndiscoveredModule()) {
    // Marked before it is returned, so each call moves on. With A and B new and unseen, the first
    // call gives A, the second B, and the third goes on to the unplayed modules.
    SetModuleAsDiscovered(fresh.Get());
    return {true, fresh->Identifier()};
  }
  std::vector<Module> unplayed;
  std::copy_if(visible.begin(), visible.end(), std::back_inserter(unplayed),
               [](const Module& m) { return !IsModulePlayed(m.Get()); });
  // While the default module is unplayed it goes ahead of the random draw.
  if (Module kitchen = First(unplayed, [](const Module& m) { return m->Identifier() == kDefaultModule; }))
    return {false, kitchen->Identifier()};
  // Once everything visible has been played, the draw is among all visible modules again.
  const std::vector<Module>& choice = unplayed.empty() ? visible : unplayed;
  if (choice.empty()) return {};
  // Relies on Range leaving out its upper bound: three modules give the indexes 0 to 2.
  return {false, choice[Random::Range(0, static_cast<int>(choice.size()))]->Identifier()};
}

void MenuModuleLibraryInfo::SetModuleAsPlayed(const std::string& identifier) {
  // Looks through all modules, so a play still counts when a rule has hidden the module meanwhile.
  if (Module module = First(AllModules(), [&](const Module& m) { return m->Identifier() == identifier; }))
    Preferences::SetInt(PlayedKey(*module), 1);
}

bool MenuModuleLibraryInfo::IsModulePlayed(const MenuModuleInfo* module) {
  return module && Preferences::GetInt(PlayedKey(*module), 0) > 0;
}
bool MenuModuleLibraryInfo::IsModuleDiscovered(const MenuModuleInfo* module) {
  return module && Preferences::GetInt(DiscoveredKey(*module), 0) > 0;
}
void MenuModuleLibraryInfo::SetModuleAsDiscovered(const MenuModuleInfo* module) {
  if (!module) return;
  Preferences::SetInt(DiscoveredKey(*module), 1);
  Preferences::Save();  // a surprise comes once, even when the app is killed
}

}  // namespace VornaletBundle
