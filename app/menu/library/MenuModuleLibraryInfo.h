#pragma once
// The menu's catalogue: which modules are shown today, and which one to show first.
#include <string>
#include <vector>

#include "app/menu/library/EligibilityRules.h"
#include "app/menu/library/MenuModule.h"

namespace VornaletBundle {

struct MenuModuleConfig {
  engine::Ref<MenuModuleInfo> m_MenuModule;
  RuleRef m_VisibilityRule;  // none: always visible
  void Fields(engine::FieldVisitor& f) {
    f("m_MenuModule", m_MenuModule), f("m_VisibilityRule", m_VisibilityRule);
  }
};

class MenuModuleLibraryInfo : public engine::Asset {
 public:
  using Module = engine::Ref<MenuModuleInfo>;
  struct RandomModuleResponse {
    bool IsNew = false;      // a new module that nobody had seen
    std::string Identifier;  // empty: no module is visible
  };
  void Fields(engine::FieldVisitor& f) override { f("m_MenuModuleConfigs", m_MenuModuleConfigs); }

  const std::vector<MenuModuleConfig>& MenuModuleConfigs() const { return m_MenuModuleConfigs; }
  std::vector<Module> VisibleModules() const;
  std::vector<Module> AllModules() const;
  Module GetMenuModule(const std::string& identifier) const;  // the default one when there is no such module
  Module GetDefaultMenuModule() const;                        // none when no module is visible
  Module GetUndiscoveredModule() const;                       // the first new one that nobody has seen yet
  // Proposes a module: a new one first (once each), then what was never played.
  RandomModuleResponse GetRandomModule();

  void SetModuleAsPlayed(const std::string& identifier);
  static bool IsModulePlayed(const MenuModuleInfo* module);
  static bool IsModuleDiscovered(const MenuModuleInfo* module);
  static void SetModuleAsDiscovered(const MenuModuleInfo* module);

 private:
  std::vector<MenuModuleConfig> m_MenuModuleConfigs;
};

}  // namespace VornaletBundle
