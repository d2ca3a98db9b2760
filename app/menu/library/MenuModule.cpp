/*
 * Hands the module assets' fields to the engine's visitor by name and turns an activated content
 * module into a navigation request.
 */
#include "app/menu/library/MenuModule.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/texts/LocalizedStringReference.h"

using namespace engine;

namespace VornaletBundle {

void MenuModuleViewData::Fields(FieldVisitor& f) {
  f("m_IconPrefab", m_IconPrefab);
  f("m_IconBackgroundColor", m_IconBackgroundColor);
  f("m_HighlightPrefab", m_HighlightPrefab);
  f("m_Music", m_Music);
  f("m_TreasureSkin", m_TreasureSkin);
}

void ContentMenuModuleInfo::Fields(FieldVisitor& f) {
  // The base goes first, so that the view assets are visited along with the three fields below.
  MenuModuleInfo::Fields(f);
  f("m_ContentInfo", m_ContentInfo);
  f("m_LocalizedContentName", m_LocalizedContentName);
  f("m_IsNew", m_IsNew);
}

void ContentMenuModuleInfo::NavigateToContent() {
  // Such a module also has an empty Identifier().
  if (!m_ContentInfo) return;
  Log::Info("Navigate to " + m_ContentInfo->SubmoduleName(), m_ContentInfo.Get());
  VornaletApp::ProjectNavigator::Instance()->TryNavigateToContent(m_ContentInfo, false);
}

}  // namespace VornaletBundle
