/*
 * Writes a localized string into the Text on the same object, as soon as the component is created.
 * The definition supplies both the key and the default value for the lookup.
 */
#include "framework/mirelstore/LocalizedTextComponent.h"

#include "engine/core/Log.h"
#include "engine/ui/Text.h"
#include "framework/mirellocalization/LocalizationUtil.h"

using namespace engine;

namespace MirelStore {

void LocalizedTextComponent::Repaint() {
  Ref<Text> text = Get<Text>();
  // Either one missing leaves the text as it stands and logs a warning.
  if (!m_LocalizedStringDefinition || !text)
    return Log::Warning("[LocalizedTextComponent] There is no text, or nothing to write there.", this);
  text->SetText(MirelLocalization::LocalizationUtil::GetString(m_LocalizedStringDefinition->Key(),
                                                               m_LocalizedStringDefinition->DefaultValue()));
}

}  // namespace MirelStore
