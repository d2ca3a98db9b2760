#pragma once
// Saves pictures of the screens for parents, for those who check them.
#include <string>
#include <vector>

#include "framework/parents/screens/views/View.h"
#include "framework/texts/Locale.h"

namespace MirelStore {

struct ViewStruct {
  engine::Ref<MirelStore::View> View;
  std::string Guid;
};

class ILocalizationScreenCapture {
 public:
  virtual ~ILocalizationScreenCapture() = default;
  virtual std::string FilePath() const = 0;  // the folder of the pictures
  virtual void InitializeCapture() {}
  virtual void CompleteCapture() {}
  // The screen as it is at the end of this frame.
  virtual engine::Routine CaptureScreenshot(std::string suffix, ViewStruct viewStruct,
                                            MirelLocalization::Language language) = 0;
};

// Files each picture three times: by language, by screen and by platform.
class DefaultViewCapture : public ILocalizationScreenCapture {
 public:
  std::string FilePath() const override;
  engine::Routine CaptureScreenshot(std::string suffix, ViewStruct viewStruct,
                                    MirelLocalization::Language language) override;
  static std::string GetViewShotName(const engine::Ref<View>& view);  // "Welcome-WelcomeToAppView"
};

// All pictures in one folder, with a table that is made into a page for browsers.
class CSVViewCapture : public ILocalizationScreenCapture {
 public:
  std::string FilePath() const override;
  void InitializeCapture() override { m_CSVScreenshots = {"GUID, Name, Image"}; }
  void CompleteCapture() override;
  engine::Routine CaptureScreenshot(std::string suffix, ViewStruct viewStruct,
                                    MirelLocalization::Language language) override;
  static std::string FileName(const ViewStruct& viewStruct);  // without blanks

 private:
  void AddViewToCSVList(const ViewStruct& viewStruct, const std::string& imagePath);
  std::vector<std::string> m_CSVScreenshots;
};

}  // namespace MirelStore
