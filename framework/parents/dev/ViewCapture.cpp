#include "framework/parents/dev/ViewCapture.h"

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/render/Graphics.h"
#include "framework/base/system/UnixCommandLine.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;

namespace MirelStore {

static std::string FolderBesideData(const char* name) {
  std::filesystem::path data = std::filesystem::absolute(Application::Where().data + "/.").parent_path();
  return (data.parent_path() / name).lexically_normal().string();
}

// False when there is none: the log says why.
static bool SavePicture(const std::string& path) {
  try {
    Ref<Texture> picture = Graphics::CaptureScreen();
    if (!picture) throw std::runtime_error("this machine can't draw");
    Files::Write(path, picture->EncodePng());
    return true;
  } catch (const std::exception& error) {
    Log::Error(Format("Failed to capture '{0}': {1}", path, error.what()), StoreContext::Store());
    return false;
  }
}

// --- By language, screen and platform

std::string DefaultViewCapture::FilePath() const { return FolderBesideData("TumbletonStoreScreens"); }

std::string DefaultViewCapture::GetViewShotName(const Ref<View>& view) {
  if (!view) return {};
  const View& shown = *view;
  std::string type = ClassName(typeid(shown)), name = shown.OwnerName();
  return name == type ? name : name + "-" + type;
}

Routine DefaultViewCapture::CaptureScreenshot(std::string suffix, ViewStruct viewStruct,
                                              MirelLocalization::Language language) {
  co_await EndOfFrame();
  const std::string root = FilePath(), view = GetViewShotName(viewStruct.View), &code = language.Identifier();
  const std::string picture = Format("{0}/Languages/{1}/{1}-{2}{3}.png", root, code, view, suffix);
  if (!SavePicture(picture)) co_return;
  const std::string name = Format("{0}-{1}{2}.png", view, code, suffix);
  const std::string platform = NameOf(MirelPlatform::PlatformUtil::ActivePlatform);
  for (const std::string& folder : {"StoreLocalizationView/" + view, "Platforms/" + platform})
    Files::Write(root + "/" + folder + "/" + name, *Files::Read(picture));
}

// --- As a table

std::string CSVViewCapture::FilePath() const { return FolderBesideData("CSVViewScreens"); }

std::string CSVViewCapture::FileName(const ViewStruct& viewStruct) {
  if (!viewStruct.View) return {};
  std::string name = viewStruct.Guid + "_" + viewStruct.View->OwnerName() + ".png";
  std::erase_if(name, [](unsigned char letter) { return std::isspace(letter); });
  return name;
}

void CSVViewCapture::AddViewToCSVList(const ViewStruct& viewStruct, const std::string& imagePath) {
  std::string line = Format("{0},{1},<img src=\"{2}\" alt=\"{2}\" height=\"300\">", viewStruct.Guid,
                            viewStruct.View ? viewStruct.View->OwnerName() : "", imagePath);
  Log::Info("<b>" + line + "</b>");
  m_CSVScreenshots.push_back(std::move(line));
}

Routine CSVViewCapture::CaptureScreenshot(std::string, ViewStruct viewStruct, MirelLocalization::Language) {
  co_await EndOfFrame();
  std::string name = FileName(viewStruct);
  AddViewToCSVList(viewStruct, name);
  SavePicture(FilePath() + "/" + name);
}

void CSVViewCapture::CompleteCapture() {
  if (m_CSVScreenshots.empty()) return;
  const std::string table = FilePath() + "/CSVViewScreens.csv", page = FilePath() + "/ViewScreens.html";
  Files::Write(table, Join(m_CSVScreenshots, "\n"));
  try {
    MirelUtils::UnixCommandLine::RunProgram("csvtotable", {table, page});
  } catch (const std::exception& error) {
    Log::Warning(Format("There is no page {0}: {1}", page, error.what()), StoreContext::Store());
  }
}

}  // namespace MirelStore
