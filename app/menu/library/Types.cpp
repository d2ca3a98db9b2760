#include "app/menu/library/EligibilityRules.h"
#include "app/menu/library/MenuModule.h"
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<EligibilityRuleGraphInfo, CompoundEligibilityRule, InverterEligibilityRule,
             ConstantEligibilityRule, DateEligibilityRule, EnvironmentEligibilityRule, ContentMenuModuleInfo,
             MenuModuleLibraryInfo>();
  Types::Add<IntPlayerPrefEligibilityRule>("VornaletBundle.IntPlayerPrefEligibilityRule");
  Types::Add<FloatPlayerPrefEligibilityRule>("VornaletBundle.FloatPlayerPrefEligibilityRule");
  Types::Add<StringPlayerPrefEligibilityRule>("VornaletBundle.StringPlayerPrefEligibilityRule");
}

}  // namespace VornaletBundle
