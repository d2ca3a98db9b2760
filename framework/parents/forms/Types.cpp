#include "engine/core/Type.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/parents/forms/FormItem.h"
#include "framework/parents/forms/FormOneTimePasscodeInput.h"
#include "framework/parents/forms/HostInputEventDetector.h"

using engine::Types;

TYPES {
  using namespace MirelStore;
  Types::Add<DisableScrollOnFormFocus>("MirelStore.DisableScrollOnFormFocus");
  Types::Add<DropDownFormItem>("MirelStore.DropDownFormItem");
  Types::Add<FormEmailInput>("MirelStore.FormEmailInput");
  Types::Add<FormInput>("MirelStore.FormInput");
  Types::Add<FormInputNavigation>("MirelStore.FormInputNavigation");
  Types::Add<FormOneTimePasscodeInput>("MirelStore.FormOneTimePasscodeInput");
  Types::Add<FormPasswordInput>("MirelStore.FormPasswordInput");
  Types::Add<FormTextAreaInput>("MirelStore.FormTextAreaInput");
  Types::Add<HostInputEventDetector>("MirelStore.HostInputEventDetector");
  Types::Add<OneTimePasscodeCharacter>("MirelStore.OneTimePasscodeCharacter");
}
