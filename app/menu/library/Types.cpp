#include "app/menu/library/EligibilityRules.h"
#include "app/menu/library/MenuModule.h"
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::EligibilityRuleGraphInfo>("VornaletBundle.EligibilityRuleGraphInfo");
  Types::Add<VornaletBundle::CompoundEligibilityRule>("VornaletBundle.CompoundEligibilityRule");
  Types::Add<VornaletBundle::InverterEligibilityRule>("VornaletBundle.InverterEligibilityRule");
  Types::Add<VornaletBundle::ConstantEligibilityRule>("VornaletBundle.ConstantEligibilityRule");
  Types::Add<VornaletBundle::DateEligibilityRule>("VornaletBundle.DateEligibilityRule");
  Types::Add<VornaletBundle::IntPlayerPrefEligibilityRule>("VornaletBundle.IntPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::FloatPlayerPrefEligibilityRule>("VornaletBundle.FloatPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::StringPlayerPrefEligibilityRule>(
      "VornaletBundle.StringPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::EnvironmentEligibilityRule>("VornaletBundle.EnvironmentEligibilityRule");
  Types::Add<VornaletBundle::ContentMenuModuleInfo>("VornaletBundle.ContentMenuModuleInfo");
  Types::Add<VornaletBundle::MenuModuleLibraryInfo>("VornaletBundle.MenuModuleLibraryInfo");
}
