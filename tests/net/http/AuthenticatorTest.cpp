/*
 * Runs the sign-up and sign-in flow against a local game server and checks which requests it sends
 * and what it leaves in the identity file. Authenticators made by the fixture share one ServerApi,
 * one session store and one data folder, so a second authenticator finds what the first one
 * stored, as after a restart of the game. Most tests compare the request paths recorded by the
 * server, which have to be cleared between steps. The last test covers the encryption formats by
 * themselves, without a server.
 */
#include "net/http/Authenticator.h"

#include <gtest/gtest.h>

#include "net/http/FernwickAuthenticationProvider.h"
#include "net/http/ServerApi.h"
#include "platform/crypto/Hash.h"
#include "platform/file/File.h"
#include "server/game/GameServer.h"
#include "tests/net/http/Encryption.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::net {
namespace {

class EndPoints final : public Object, public Implements<IFernwickAuthenticationEndPointPath> {
public:
    std::string SignUpPath() const override { return "/auth/sign_up"; }
    std::string SignInPath() const override { return "/auth/sign_in"; }
};

class AuthenticatorTest : public testing::Test {
protected:
    AuthenticatorTest() {
        _api->HostUri = Uri(_server.Url());
        _api->EncryptionSettings = New<test::Encryption>();
        _api->SessionStore = New<AuthenticateSessionStore>();
        // The handler itself asks for no session. Hello is refused without one because the server
        // checks the access token before it.
        _server.Handle("GET", "/api/hello", [](const auto&) { return server::ApiAnswer::Json(nullptr); });
    }

    Ref<Authenticator> MakeAuthenticator(const std::string& environment = "dev",
                                         const std::string& password = "secret") {
        // The provider and the session store belong to the same _api, so a token won by any
        // authenticator made here is sent by the next Hello.
        return New<Authenticator>(
            New<FernwickAuthenticationProvider>(_api, password, environment, New<EndPoints>()),
            _api->SessionStore);
    }
    // Reading the paths also forgets the requests, so each call gives only what came since the
    // last one.
    std::vector<std::string> Paths() {
        std::vector<std::string> paths;
        for (const auto& request : _server.Requests()) paths.push_back(request.path);
        _server.ForgetRequests();
        return paths;
    }
    Task<HeadOK> Hello() { return _api->Request<HeadOK>({}, "/api/hello", HTTPMethods::Get); }

    // The order of these members matters: _data takes its path from _folder, and the constructor
    // body needs the address of _server.
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    server::GameServer _server;
    Ref<ServerApi> _api = New<ServerApi>();
};

using Texts = std::vector<std::string>;

TEST_F(AuthenticatorTest, SignsUpOnceAndSignsInEachTime) {
    // Before any authentication the server refuses the call. The request is then forgotten, so
    // that the lists below begin with the sign-up.
    EXPECT_EQ(TypeNameOf(test::FailureOf(Hello())), "ServerErrorException");
    _server.ForgetRequests();

    const auto session = test::Await(MakeAuthenticator()->Authenticate({}, nullptr));
    EXPECT_EQ(Paths(), (Texts{"/auth/sign_up", "/auth/sign_in"}));
    EXPECT_TRUE(File::Exists(_folder / "dev_authenticate_id_token.bin"));
    test::Await(Hello());
    EXPECT_EQ(_server.Requests().at(0).Header("Access-Token"), session.AccessToken);
    _server.ForgetRequests();

    // With the access tokens expired, a new authenticator finds the stored identity and only signs
    // in. The refused Hello stays in the record, which is why /api/hello stands first in the list.
    _server.ExpireAccessTokens();
    test::FailureOf(Hello());
    test::Await(MakeAuthenticator()->Authenticate({}, nullptr));
    test::Await(Hello());
    EXPECT_EQ(Paths(), (Texts{"/api/hello", "/auth/sign_in", "/api/hello"}));

    // An empty environment leaves out the prefix together with its underscore.
    test::Await(MakeAuthenticator("")->Authenticate({}, nullptr));
    EXPECT_TRUE(File::Exists(_folder / "authenticate_id_token.bin"));
}

// An identity that can't be read must not be replaced by a new account, since that would lose the
// player's old one. The error names the file, its content stays, and no request goes out.
TEST_F(AuthenticatorTest, ADamagedIdentityIsNamedAndKept) {
    const auto path = _folder / "dev_authenticate_id_token.bin";
    File::WriteAllBytes(path, BytesOf("damaged"));
    EXPECT_NE(MessageOf(test::FailureOf(MakeAuthenticator()->Authenticate({}, nullptr))).find(path),
              std::string::npos);
    EXPECT_EQ(File::ReadAllText(path), "damaged");
    EXPECT_EQ(Paths(), Texts());
}

TEST_F(AuthenticatorTest, AuthenticationsAtTheSameTimeShareOneAccount) {
    const auto first = MakeAuthenticator(), second = MakeAuthenticator();
    // Both authentications start before either is awaited. The second has to wait for the identity
    // of the first, so there are two sign-ins but a single sign-up.
    const Task<ApiSession> tasks[] = {first->Authenticate({}, nullptr), second->Authenticate({}, nullptr)};
    for (const auto& task : tasks) test::Await(task);
    EXPECT_EQ(Paths(), (Texts{"/auth/sign_up", "/auth/sign_in", "/auth/sign_in"}));
}

TEST_F(AuthenticatorTest, TheStoredIdentityCanBeReplacedAndDeleted) {
    const auto authenticator = MakeAuthenticator();
    test::Await(authenticator->UpdateIDToken("linked", {}));
    // The server doesn't know it.
    const auto error = test::FailureOf(authenticator->Authenticate({}, nullptr));
    EXPECT_EQ(TypeNameOf(error), "AuthenticatorException");
    // The server's refusal is wrapped, so the exception has to be rethrown to reach its inner
    // error.
    try {
        std::rethrow_exception(error);
    } catch (const AuthenticatorException& failure) {
        EXPECT_EQ(TypeNameOf(failure.Inner()), "ServerErrorException");
    }
    EXPECT_EQ(_server.Requests().at(0).body, R"({"id_token":"linked"})");
    _server.ForgetRequests();

    // Without a stored identity the next authentication starts over with a sign-up.
    test::Await(authenticator->DeleteAuthenticationData());
    test::Await(authenticator->Authenticate({}, nullptr));
    EXPECT_EQ(Paths(), (Texts{"/auth/sign_up", "/auth/sign_in"}));
}

TEST_F(AuthenticatorTest, ANewIdentityIsKeptThoughItsScreenHasClosed) {
    // The delay keeps the first authentication running while the update is requested and its token
    // cancelled.
    _server.Fail({.path = "/auth/sign_in", .delay = std::chrono::milliseconds(100)});
    const auto authenticator = MakeAuthenticator();
    const auto running = authenticator->Authenticate({}, nullptr);
    CancellationTokenSource screen;
    const auto update = authenticator->UpdateIDToken("linked", screen.Token());
    // The cancellation comes after UpdateIDToken has been called and must not drop the new
    // identity. Both tasks still finish, and "linked" is what the file holds in the end.
    screen.Cancel();
    test::Await(running);
    test::Await(update);
    EXPECT_EQ(IDTokenStorage("dev").Read("secret").id_token, "linked");
}

TEST_F(AuthenticatorTest, FailuresLeaveTheIdentityAlone) {
    // An answer with an empty id_token counts as a failure although its status is a success, and
    // nothing is written. The replaced answer is used up by this one attempt, so the next
    // authentication works.
    _server.Fail({.path = "/auth/sign_up", .answer = server::ApiAnswer::Json(PropertyMap{{"id_token", ""}})});
    test::FailureOf(MakeAuthenticator()->Authenticate({}, nullptr));
    EXPECT_FALSE(File::Exists(_folder / "dev_authenticate_id_token.bin"));

    test::Await(MakeAuthenticator()->Authenticate({}, nullptr));
    const auto before = File::ReadAllBytes(_folder / "dev_authenticate_id_token.bin");
    // The wrong password can't open the file. Comparing all the bytes shows that it wasn't even
    // written again.
    test::FailureOf(MakeAuthenticator("dev", "other password")->Authenticate({}, nullptr));
    EXPECT_EQ(File::ReadAllBytes(_folder / "dev_authenticate_id_token.bin"), before);
    // The environment becomes part of a file name, so one that would lead out of the folder is
    // refused when the authenticator is built.
    EXPECT_THROW(MakeAuthenticator("../dev"), ArgumentException);
}

TEST_F(AuthenticatorTest, DisposingEndsARunningAuthentication) {
    _server.Fail({.path = "/auth", .delay = std::chrono::seconds(10)});
    const auto authenticator = MakeAuthenticator();
    const auto task = authenticator->Authenticate({}, nullptr);
    // Waits until the server has the request, so that Dispose meets an authentication in flight
    // and not one that has yet to send.
    ASSERT_TRUE(test::RunFramesUntil([&] { return !_server.Requests().empty(); }));
    authenticator->Dispose();
    EXPECT_TRUE(IsCancellation(test::FailureOf(task)));
}

TEST(AesEncryption, KeepsItsFormats) {
    const std::string plain = "a plain text";
    const auto body = AesEncryption::Encrypt(BytesOf(plain), "password", "0123456789abcdef");
    // As written by another program: openssl enc -aes-256-cbc with the 48 bytes
    // of PBKDF2-HMAC-SHA1, 2000 rounds.
    EXPECT_EQ(ToHex(body), "4891f0a7a6339dca34e0df9a31df45c9");
    // Padding is always added: 12 bytes of text fill one block of 16, and empty input still gives
    // a whole block.
    EXPECT_EQ(AesEncryption::Encrypt({}, "password", "0123456789abcdef").size(), 16u);
    EXPECT_THROW(AesEncryption::Decrypt(body, "password", "0123456789abcdee"), CryptographicException);
    // This unencrypted text has 17 bytes, which is no whole number of 16-byte blocks. It is
    // refused rather than handed back as it is.
    EXPECT_THROW(AesEncryption::Decrypt(BytesOf("{\"plain\":\"json\"}!"), "password", "0123456789abcdef"),
                 CryptographicException);

    const auto file = AesEncryption::EncryptSaltInManaged(BytesOf(plain), "password");
    // The 12 bytes of text take one block of 16, and the other 32 bytes hold what decryption needs
    // besides the password. They are drawn anew each time, so the same text never has a fixed
    // result to compare with.
    EXPECT_EQ(file.size(), 48u);
    EXPECT_NE(file, AesEncryption::EncryptSaltInManaged(BytesOf(plain), "password"));
    EXPECT_EQ(TextOf(AesEncryption::DecryptSaltInManaged(file, "password")), plain);
    // Without its last 8 bytes the file no longer ends on a block boundary.
    EXPECT_THROW(AesEncryption::DecryptSaltInManaged(ByteView(file).first(40), "password"),
                 CryptographicException);
    EXPECT_THROW(AesEncryption::EncryptSaltInManaged(BytesOf(plain), ""), Exception);
}

}  // namespace
}  // namespace game::net
