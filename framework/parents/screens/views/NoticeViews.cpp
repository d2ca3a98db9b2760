/*
 * Fills a counting notice's body with the plural form for Count(), with the key and default taken
 * from the template's own localized text.
 */
#include "framework/parents/screens/views/NoticeViews.h"

#include "framework/parents/screens/texts/LocalizedTextComponent.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;

namespace MirelStore {

void CountingActionView::ApplyLocalization() {
  Ref<LocalizedTextComponent> text =
      Base().BodyText ? Base().BodyText->Get<LocalizedTextComponent>() : nullptr;
  // Zero still gets its sentence; just a negative count leaves the body alone.
  if (!text || !text->LocalizedStringDefinition() || Count() < 0) return;
  SetBodyText(MirelLocalization::LocalizationUtil::GetPluralStringFormat(
      text->LocalizedStringDefinition()->Key(), text->LocalizedStringDefinition()->DefaultValue(), Count(),
      {Count()}));
}

}  // namespace MirelStore
