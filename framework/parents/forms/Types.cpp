/*
 * Adds the forms' item, input, navigation and passcode character types to the engine's type list,
 * all in a single call.
 */
#include "engine/core/Type.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/parents/forms/FormItem.h"
#include "framework/parents/forms/FormOneTimePasscodeInput.h"

using engine::Types;

namespace MirelStore {

TYPES {
  Types::Add<DropDownFormItem, FormEmailInput, FormInput, FormInputNavigation, FormOneTimePasscodeInput,
             FormPasswordInput, FormTextAreaInput, OneTimePasscodeCharacter>();
}

}  // namespace MirelStore
