#include "engine/core/Type.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/parents/forms/FormItem.h"
#include "framework/parents/forms/FormOneTimePasscodeInput.h"
#include "framework/parents/forms/HostInputEventDetector.h"

using engine::Types;

namespace MirelStore {

TYPES {
  Types::Add<DisableScrollOnFormFocus, DropDownFormItem, FormEmailInput, FormInput, FormInputNavigation,
             FormOneTimePasscodeInput, FormPasswordInput, FormTextAreaInput, HostInputEventDetector,
             OneTimePasscodeCharacter>();
}

}  // namespace MirelStore
