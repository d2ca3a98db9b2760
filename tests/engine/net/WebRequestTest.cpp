// Requests to a real server, and every way in which they fail.
#include <openssl/ssl.h>
#include <openssl/x509.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/Sha256.h"
#include "engine/net/TransferJob.h"
#include "engine/net/WebRequest.h"
#include "tests/engine/net/HttpServer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using Connection = HttpServer::Connection;

namespace {

// Gives each test an empty folder and removes it afterwards. The process id in its name keeps test
// runs side by side from sharing it.
class WebRequestTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // Keeps a proxy from the environment out of requests to the test's own server.
    setenv("no_proxy", "127.0.0.1", 1);
    folder = std::filesystem::temp_directory_path() / ("web-test-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
  }
  void TearDown() override {
    std::filesystem::remove_all(folder);
    WorldTest::TearDown();
  }
  // Sends the request and blocks until it is done, without running any frames. Running out of time
  // throws, which fails the test instead of letting it hang.
  static void Wait(WebRequest& request, double seconds = 120) {
    request.Send();
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (request.IsRunning() && std::chrono::steady_clock::now() < end)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (!request.IsDone()) throw std::runtime_error("No answer came in time.");
  }
  static std::string Read(const std::filesystem::path& file) {
    std::stringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    return bytes.str();
  }
  static std::filesystem::path folder;
};
std::filesystem::path WebRequestTest::folder;

TEST_F(WebRequestTest, TellsHowItWent) {
  HttpServer server({
      {"/fine", [](Connection& c, auto&) { c.Answer("200 OK", "hello", "X-Mood: sunny \r\n"); }},
      {"/moved", [](Connection& c, auto&) { c.Answer("302 Found", "", "Location: /fine\r\n"); }},
      {"/outside",
       [](Connection& c, auto&) { c.Answer("302 Found", "", "Location: file:///etc/hostname\r\n"); }},
      {"/round", [](Connection& c, auto&) { c.Answer("302 Found", "", "Location: /round\r\n"); }},
      {"/broken", [](Connection& c, auto&) { c.Answer("500 Oh", "sorry"); }},
      {"/cut", [](Connection& c, auto&) { c.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf"); }},
      {"/mute", [](Connection& c, auto&) { c.WaitForLeave(); }},
      {"/noise", [](Connection& c, auto&) { c.Send("what?\r\n\r\n"); }},
  });
  std::string closed;
  {
    // Lives just long enough to lend its port. Once it is destroyed nobody listens there, so the
    // address refuses connections.
    HttpServer gone;
    closed = gone.Address("/");
  }
  struct Case {
    std::string address;
    // `noConnection` also covers transfers that began but didn't end properly: a redirection that
    // isn't followed to an end keeps its 302, and the cut answer keeps its 200 and the four bytes
    // that came.
    bool good, noConnection;
    int64_t status;
    const char* text;
  } cases[] = {
      {server.Address("/fine?key=1"), true, false, 200, "hello"},
      {server.Address("/moved"), true, false, 200, "hello"},
      {server.Address("/outside"), false, true, 302, ""},
      {server.Address("/round"), false, true, 302, ""},
      {server.Address("/nowhere"), false, false, 404, "no /nowhere"},
      {server.Address("/broken"), false, false, 500, "sorry"},
      {server.Address("/cut"), false, true, 200, "half"},
      {server.Address("/mute"), false, true, 0, ""},
      {server.Address("/noise"), false, true, 0, ""},
      {closed, false, true, 0, ""},
      {"file:///etc/hostname", false, true, 0, ""},
      {"", false, true, 0, ""},
  };
  for (const Case& c : cases) {
    WebRequest request(c.address);
    // Ends the "/mute" case, whose handler says nothing until the client leaves.
    request.SetTimeout(0.3f);
    Wait(request);
    EXPECT_EQ(request.Succeeded(), c.good) << c.address;
    EXPECT_EQ(request.ConnectionFailed(), c.noConnection) << c.address;
    EXPECT_EQ(request.Status(), c.status) << c.address;
    EXPECT_EQ(request.Text(), c.text) << c.address;
    EXPECT_EQ(request.Error().empty(), c.good) << c.address;
    // The server sends "X-Mood: sunny " with a space at the end. The name is found in any case and
    // the value comes trimmed. For "/moved" it is the header of the final answer.
    EXPECT_EQ(request.Header("x-mood"), c.good ? "sunny" : "");
  }
}

TEST_F(WebRequestTest, SendsWhatItWasGiven) {
  HttpServer server({{"/", [](Connection& c, auto&) { c.Answer("200 OK", ""); }}});
  WebRequest plain(server.Address("/"), "POST");
  plain.AddHeader("Content-Type", "application/json");
  plain.AddHeader("Accept", "application/json");
  plain.AddHeader("Accept-Language", "en");
  plain.AddHeader("Authorization", "Bearer 1");
  // The length is given because the body holds a zero byte, at which a plain literal would end.
  // The 7 below is likewise the blank line's 4 bytes and these 3.
  plain.SetBody(std::string("{\0}", 3));
  Wait(plain);
  // Each request is waited for before the next is sent, so the indices 0, 1 and 2 follow the order
  // in this test.
  std::string sent = server.Requests()[0];
  EXPECT_TRUE(sent.starts_with("POST / HTTP/1.1\r\n"));
  EXPECT_TRUE(sent.ends_with(std::string("\r\n\r\n{\0}", 7)));
  // One search for all four lines shows that they arrive unchanged, in the order given and with
  // nothing between them.
  EXPECT_NE(sent.find("Content-Type: application/json\r\nAccept: application/json\r\nAccept-Language: "
                      "en\r\nAuthorization: Bearer 1\r\n"),
            std::string::npos);
  // Passed on as it is, this value would start a second header, "C: d".
  EXPECT_THROW(plain.AddHeader("A", "b\r\nC: d"), std::invalid_argument);

  std::string large(3000000, 'x');
  // The temporary stream closes at the end of the statement, so the file is complete before the
  // request reads it.
  std::ofstream(folder / "body") << large;
  WebRequest file(server.Address("/"), "POST");
  file.SetBodyFile(folder / "body");
  Wait(file);
  EXPECT_TRUE(server.Requests()[1].ends_with("\r\n\r\n" + large));

  WebRequest form(server.Address("/"), "POST");
  // Parts travel as they are: neither the ampersand nor the quotes may come out escaped.
  form.AddPart("issueType", "Sound & \"vision\"");
  form.AddFilePart("devicelog.json", "devicelog.json", "application/octet-stream", "{}");
  Wait(form);
  sent = server.Requests()[2];
  EXPECT_NE(sent.find("Content-Type: multipart/form-data; boundary="), std::string::npos);
  EXPECT_NE(sent.find("Content-Disposition: form-data; name=\"issueType\"\r\n\r\nSound & \"vision\"\r\n"),
            std::string::npos);
  EXPECT_NE(
      sent.find("Content-Disposition: form-data; name=\"devicelog.json\"; filename=\"devicelog.json\"\r\n"
                "Content-Type: application/octet-stream\r\n\r\n{}\r\n"),
      std::string::npos);
}

TEST_F(WebRequestTest, SecretsDontFollowARedirectionToAnotherServer) {
  HttpServer other({{"/", [](Connection& c, auto&) { c.Answer("200 OK", ""); }}});
  // Holds the other server's port, known only once that server runs. The "/away" handler captures
  // this string by reference, so it comes before `server`.
  const std::string away = "Location: " + other.Address("/") + "\r\n";
  // 307 asks the client to repeat the method and body at the new address, so following it with a
  // POST would hand the password to the other server.
  HttpServer server({{"/away", [&](Connection& c, auto&) { c.Answer("307 Elsewhere", "", away); }},
                     {"/here", [](Connection& c, auto&) { c.Answer("307 Here", "", "Location: /\r\n"); }},
                     {"/", [](Connection& c, auto&) { c.Answer("200 OK", ""); }}});
  const auto send = [&](const char* path, const char* method) {
    WebRequest request(server.Address(path), method);
    request.AddHeader("Authorization", "Bearer secret");
    if (std::string(method) == "POST") request.SetBody("password");
    Wait(request);
    return request.Succeeded();
  };
  // On the same server the redirection is followed and the body sent again.
  EXPECT_TRUE(send("/here", "POST"));
  EXPECT_TRUE(server.Requests().back().ends_with("password"));
  EXPECT_FALSE(send("/away", "POST"));
  EXPECT_TRUE(other.Requests().empty());
  // A GET has no body to give away, so it is followed, but without the Authorization header.
  EXPECT_TRUE(send("/away", "GET"));
  EXPECT_EQ(other.Requests().at(0).find("secret"), std::string::npos);
}

TEST_F(WebRequestTest, SavesOnlyCompleteFiles) {
  std::string large(20000000, 'y');
  HttpServer server({
      {"/file", [&](Connection& c, auto&) { c.Answer("200 OK", large); }},
      {"/cut", [](Connection& c, auto&) { c.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf"); }},
  });
  auto save = [&](const std::string& path, const std::filesystem::path& file) {
    auto request = std::make_unique<WebRequest>(server.Address(path));
    request->SaveTo(file);
    Wait(*request);
    return request;
  };
  std::ofstream(folder / "old") << "old";
  // The old file stands in for an earlier download: neither a cut transfer nor an error page may
  // replace it.
  EXPECT_TRUE(save("/cut", folder / "old")->ConnectionFailed());
  // The body of a failed answer goes into Text and not into the file, so the caller can still read
  // what the server said.
  EXPECT_EQ(save("/missing", folder / "old")->Text(), "no /missing");
  EXPECT_EQ(Read(folder / "old"), "old");
  auto whole = save("/file", folder / "old");
  EXPECT_TRUE(whole->Succeeded());
  EXPECT_EQ(whole->Progress(), 1);
  EXPECT_EQ(whole->Received(), 20000000);
  // What was saved to a file is not kept as text as well.
  EXPECT_EQ(whole->Text(), "");
  EXPECT_EQ(Read(folder / "old"), large);
  EXPECT_NE(save("/file", "/no/such/folder/file")->Error().find("No such file"), std::string::npos);
  // Counts what is left in the folder. One entry means that the failed transfers removed their
  // partial files.
  auto files = std::filesystem::directory_iterator(folder);
  EXPECT_EQ(std::distance(begin(files), end(files)), 1) << "nothing half is left";
}

TEST_F(WebRequestTest, TakesNothingEndlessAndNoOtherFile) {
  // Makes a handler that names no length and sends pieces of 1 MiB until the client hangs up, so
  // the test ends only if the request gives up by itself.
  const auto forever = [](const char* status) {
    return [status](Connection& c, auto&) {
      c.Send(std::string("HTTP/1.1 ") + status + "\r\n\r\n");
      while (c.Send(std::string(1 << 20, 'x'))) continue;
    };
  };
  HttpServer server({{"/toy", [](Connection& c, auto&) { c.Answer("200 OK", "a toy"); }},
                     {"/forged", [](Connection& c, auto&) { c.Answer("200 OK", "a wolf"); }},
                     {"/short", [](Connection& c, auto&) { c.Answer("200 OK", "a to"); }},
                     {"/endless", forever("200 OK")},
                     {"/excuse", forever("503 Busy")}});
  struct Case {
    const char* path;
    bool isFile;
    // Part of the expected message; empty means success.
    const char* error;
  } cases[] = {{"/toy", true, ""},           {"/forged", true, "larger"}, {"/short", true, "checksum"},
               {"/endless", true, "larger"}, {"/excuse", true, "no end"}, {"/endless", false, "no end"}};
  for (const Case& c : cases) {
    WebRequest request(server.Address(c.path));
    if (c.isFile) request.SaveTo(folder / "toy");
    // Five bytes are expected. "a wolf" has six and fails by size, while "a to" has four and fails
    // by its checksum. The 503 is no file, so its endless body meets the limit for text instead.
    if (c.isFile) request.ExpectFile(5, Sha256::Of("a toy"));
    Wait(request);
    EXPECT_EQ(request.Succeeded(), !*c.error) << c.path;
    // An empty string is found in any message, so this line passes for the good case, which the
    // line above covers.
    EXPECT_NE(request.Error().find(c.error), std::string::npos) << c.path << ": " << request.Error();
    // Says whether there was a file, and clears it away for the next case.
    EXPECT_EQ(std::filesystem::remove(folder / "toy"), !*c.error) << c.path;
  }
  for (const auto& [address, isSecure] : {std::pair("https://x.y/z", true),
                                          {"HTTPS://x.y", true},
                                          {"http://x.y", false},
                                          {"x.y/https://", false},
                                          {"ftp://x.y", false},
                                          {"", false}})
    EXPECT_EQ(WebRequest::IsSecure(address), isSecure) << address;
}

TEST_F(WebRequestTest, EndsWhenItIsDropped) {
  // Written by the server's thread and read by the test's, hence atomic. It comes before the
  // server because the handler writes to it.
  std::atomic<bool> left = false;
  HttpServer server({{"/slow", [&](Connection& c, auto&) {
                        // 4 bytes of the promised 100 give the progress of 0.04 expected below.
                        // The rest never comes, so the request is still running when it is
                        // dropped.
                        c.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
                        left = c.WaitForLeave();
                      }}});
  auto request = std::make_unique<WebRequest>(server.Address("/slow"));
  request->SaveTo(folder / "slow");
  request->Send();
  while (request->Progress() == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_FLOAT_EQ(request->Progress(), 0.04f);
  EXPECT_EQ(request->Text(), "") << "not before it is complete";
  // Destroys the running request, which has to close the connection; the handler's WaitForLeave
  // then returns true.
  request = nullptr;
  for (int i = 0; i < 5000 && !left; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(left);
  // The partial file may go a little later than the connection, so it gets its own wait of about
  // five seconds at least.
  for (int i = 0; i < 5000 && !std::filesystem::is_empty(folder); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(std::filesystem::is_empty(folder));
}

// The routine goes on after its caller has returned. The address is therefore taken by value, and
// the shared pointer keeps the request alive across the wait.
struct Asker : Component {
  Routine Ask(std::string address) {
    auto request = std::make_shared<WebRequest>(address);
    request->Send();
    co_await request;
    answer = request->Text();
  }
  std::string answer;
};

TEST_F(WebRequestTest, RoutinesWaitForItWithoutAScreenToo) {
  HttpServer server({{"/", [](Connection& c, auto&) { c.Answer("200 OK", "yes"); }}});
  // The setting is static and would outlast this test, so the last line puts it to 0.
  WebRequest::SetFrameWait(5);
  auto asker = SceneObject::Create("Asker")->Add<Asker>();
  asker->StartRoutine(asker->Ask(server.Address("/")));
  Frames(2);
  EXPECT_EQ(asker->answer, "yes");
  WebRequest::SetFrameWait(0);
}

// A server with a certificate that nobody has signed.
void ServeSecurely(Connection& connection, SSL_CTX* context) {
  SSL* ssl = SSL_new(context);
  // The SSL object doesn't take over the socket, so Connection still closes it afterwards.
  SSL_set_fd(ssl, connection.Socket());
  char request[1000];
  // The client should break off during the handshake. A request that can be read here means that
  // it accepted the certificate.
  if (SSL_accept(ssl) == 1 && SSL_read(ssl, request, sizeof(request)) > 0) ADD_FAILURE() << "It was trusted.";
  SSL_free(ssl);
}

TEST_F(WebRequestTest, TrustsNoCertificateOfItsOwn) {
  EVP_PKEY* key = EVP_RSA_gen(2048);
  X509* certificate = X509_new();
  X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 1000);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
  // Issuer and subject are the same and the key signs itself, so no known authority stands behind
  // the certificate. The dates are valid, so they can't be the reason for refusing it.
  X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
  X509_set_pubkey(certificate, key);
  // The signature covers the fields above, so it comes after them.
  X509_sign(certificate, key, EVP_sha256());
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  SSL_CTX_use_certificate(context, certificate);
  SSL_CTX_use_PrivateKey(context, key);
  {
    // The block ends the server and joins its threads before the context that they use is freed.
    HttpServer server({}, [&](Connection& connection) { ServeSecurely(connection, context); });
    WebRequest request(server.Address("/", "https"));
    Wait(request);
    EXPECT_TRUE(request.ConnectionFailed());
    EXPECT_NE(request.Error().find("certificate"), std::string::npos) << request.Error();
  }
  SSL_CTX_free(context);
  X509_free(certificate);
  EVP_PKEY_free(key);
  // After a secure address only another secure one may follow; after a plain one, both kinds may.
  EXPECT_FALSE(TransferJob::MayFollow(true, "http://example.com/"));
  EXPECT_TRUE(TransferJob::MayFollow(true, "https://example.com/"));
  EXPECT_TRUE(TransferJob::MayFollow(false, "http://example.com/"));
}

}  // namespace
