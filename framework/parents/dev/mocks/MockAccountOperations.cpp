#include "framework/parents/dev/mocks/MockAccountOperations.h"

#include "framework/base/values/DateTimeUtil.h"

using MirelUtils::DateTimeUtil;

namespace MirelStore {

static constexpr const char* kToken = "valid";

std::span<const Preset<MockAccountCreationOperation>> MockAccountCreationOperation::Presets() {
  using Why = AccountCreationOperationError;
  static constexpr Preset<MockAccountCreationOperation> presets[] = {
      {"TimeOut", "Time Out", &TimeOut},
      {"EmailAlreadyExists", "Email Already Exists", &Refused<Why::EmailAlreadyExists>},
      {"InvalidEmail", "Invalid Email", &Refused<Why::InvalidEmail>},
      {"UnknownError", "Error", &UnknownError},
      {"Complete", "Complete", &Complete, true}};
  return presets;
}
void MockAccountCreationOperation::OnEnd(bool isComplete) {
  m_WebServerConfig->SetAccessToken(isComplete ? kToken : "");
}

std::span<const Preset<MockAccountSignInOperation>> MockAccountSignInOperation::Presets() {
  using Why = AccountSignInOperationError;
  static constexpr Preset<MockAccountSignInOperation> presets[] = {
      {"TimeOut", "Time Out", &TimeOut},
      {"WrongInformation", "Wrong Information", &Refused<Why::WrongInformation>},
      {"TooManyAttempts", "Too Many Attempts", &Refused<Why::TooManyAttempts>},
      {"UnknownError", "Unknown Error", &UnknownError},
      {"Complete", "Complete", &Complete, true}};
  return presets;
}
void MockAccountSignInOperation::OnEnd(bool isComplete) {
  SetTokens(isComplete ? kToken : "", isComplete ? kToken : "");
}

std::span<const Preset<MockSingleSignOnOperation>> MockSingleSignOnOperation::Presets() {
  using Why = AccountSingleSignOnOperationError;
  static constexpr Preset<MockSingleSignOnOperation> presets[] = {
      {"TimeOut", "Time Out", &TimeOut},
      {"BadToken", "Bad Token", &Refused<Why::BadToken>},
      {"WrongInformation", "Wrong Information", &Refused<Why::WrongInformation>},
      {"InputValidationError", "Input Validation Error", &Refused<Why::InputValidationError>},
      {"UnknownError", "Unknown Error", &UnknownError},
      {"Complete", "Complete", &Complete, true}};
  return presets;
}
void MockSingleSignOnOperation::OnEnd(bool isComplete) {
  SetTokens(isComplete ? kToken : "", isComplete ? kToken : "");
}

std::span<const Preset<MockAccountGetOneTimePasscodeOperation>>
MockAccountGetOneTimePasscodeOperation::Presets() {
  static constexpr Preset<MockAccountGetOneTimePasscodeOperation> presets[] = {
      {"Complete", "Complete", &Complete, true}};
  return presets;
}
void MockAccountGetOneTimePasscodeOperation::OnEnd(bool) {
  constexpr int kMinutes = 15;
  m_WebServerConfig->SetAccessToken(kToken);
  m_ResponseJson.format = {true, true, true, true, "abcdef", 6, kMinutes};
  m_ResponseJson.date_expiration =
      DateTimeUtil::ToIso8601String(DateTimeUtil::UtcNow() + int64_t{kMinutes} * 60 * 1000);
  m_ResponseJson.expires_in = kMinutes * 60;
}

void MockAccountSignOutOperation::OnEnd(bool isComplete) {
  if (isComplete) m_WebServerConfig->SetAccessToken("");
}

void MockAccountFetchInfoOperation::OnEnd(bool isComplete) {
  if (!isComplete) return;
  m_EmailAddress = "parent@example.com";
  m_AccountId = "MOCKACCOUNTID";
}

void MockAccountChangeEmailOperation::OnEnd(bool isComplete) {
  if (isComplete) m_Url = m_Page;
}
void MockAccountChangePasswordOperation::OnEnd(bool isComplete) {
  if (isComplete) m_Url = m_Page;
}

}  // namespace MirelStore
