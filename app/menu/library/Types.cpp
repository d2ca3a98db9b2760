/*
 * Registers the eligibility rule classes and the menu's two concrete asset classes with the
 * engine's type registry.
 */
#include "app/menu/library/EligibilityRules.h"
#include "app/menu/library/MenuModule.h"
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

// The data and info classes of the rules stand in one list, the menu's assets in the other.
// MenuModuleInfo is abstract and is left out; ContentMenuModuleInfo, which can be created, is
// registered.
TYPES {
  Types::Add<EligibilityRuleGraphInfo, ResultEligibilityRuleNodeData, CompoundEligibilityRuleNodeData,
             InverterEligibilityRuleNodeData, ConstantEligibilityRuleNodeData,
             ScriptableObjectEligibilityRuleNodeData, DebugEligibilityRuleNodeData,
             EnvironmentEligibilityRuleNodeData, PlatformEligibilityRuleNodeData, DateEligibilityRuleInfo,
             DateEligibilityRuleNodeData, IntPlayerPrefEligibilityRuleInfo, IntPlayerPrefEligibilityRuleData,
             FloatPlayerPrefEligibilityRuleInfo, FloatPlayerPrefEligibilityRuleData,
             StringPlayerPrefEligibilityRuleInfo, StringPlayerPrefEligibilityRuleData>();
  Types::Add<ContentMenuModuleInfo, MenuModuleLibraryInfo>();
}

}  // namespace VornaletBundle
