/*
 * Wraps the texts' lifetime in the base's: set up after it activates, cleaned up before it
 * deactivates.
 */
#include "modules/Greenvat/Toy.h"

#include "framework/texts/toys/LocaleService.h"

namespace Greenvat {

void ContentInfo::OnDidActivateContent() {
  ToyInfo::OnDidActivateContent();
  Vorna::LocaleService::Instance().Setup();
}

void ContentInfo::OnDidDeactivateContent() {
  Vorna::LocaleService::Instance().Cleanup();
  ToyInfo::OnDidDeactivateContent();
}

}  // namespace Greenvat
