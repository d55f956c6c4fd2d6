#include "server/game/WebPages.h"

#include "platform/draw/VectorFile.h"
#include "platform/file/Bytes.h"
#include "platform/file/File.h"
#include "server/game/GameServer.h"

namespace server {

struct PageText {
    const char *title, *body;
};
// The game asks for "/terms_ja.html" in Japanese.
static constexpr struct {
    const char* path;
    PageText english, japanese;
} c_pages[] = {
    {"/help*",
     {"Help",
      "Tap an island to plan a survey. Clues say what waits there. Whoever is tired eats, or waits for the "
      "stamina to come back. Friends are found by their code: CREW133333 is a captain who likes company."},
     {"ヘルプ",
      "島をタップすると、調査の計画がはじまります。手がかりを見れば、だれが待っているか分かります。つかれたら"
      "、食べるか、スタミナがもどるのを待ちましょう。友だちはコードでさがせます。CREW133333は、仲間がすきな船"
      "長です。"}},
    {"/contact*",
     {"Contact", "Write to harbour@example.com, and tell your player number."},
     {"お問い合わせ", "プレイヤー番号をそえて、harbour@example.com までお送りください。"}},
    {"/youtube*",
     {"Films", "There are none yet. The captain has dropped the camera, and still dives for it."},
     {"動画", "まだありません。船長がカメラを海に落として、もぐってさがしています。"}},
    {"/discord*",
     {"Talk", "Whoever plays on this machine sits at the same table anyway."},
     {"おしゃべり", "このマシンで遊ぶ人は、もうおなじテーブルをかこんでいます。"}},
    {"/x*",
     {"Posts", "The gulls bring them, and eat most on the way."},
     {"つぶやき", "カモメがはこんできますが、とちゅうでほとんど食べてしまいます。"}},
    {"/terms*",
     {"Terms of use", "Be kind to each other, and leave the islands as you found them."},
     {"利用規約", "おたがいにやさしく。島は、来たときのままにしておきましょう。"}},
    {"/privacy*",
     {"Privacy", "This server keeps your name, your crew and what you found. Nothing leaves it."},
     {"プライバシー", "このサーバーがおぼえるのは、名前と仲間と、見つけたものだけです。外へは出ません。"}},
    {"/license*",
     {"Licences", "The program is built with packages that their makers gave away. Thank you!"},
     {"ライセンス",
      "このプログラムは、作者のみなさんが公開してくれたパッケージで作られています。ありがとう！"}},
    {"/settlement*",
     {"Payment services", "Prices are asked for by a store that only pretends. Nobody pays."},
     {"資金決済法にもとづく表示", "お店はごっこ遊びです。だれもお金をはらいません。"}},
    {"/transaction*",
     {"Commercial transactions", "The shop of this server takes play money only."},
     {"特定商取引法にもとづく表示", "このサーバーのお店で使えるのは、あそびのお金だけです。"}},
    {"/device-link*",
     {"How a data link works",
      "Choose a password on this device. Type it on the other one, together with the id that you got."},
     {"データ連携のしかた",
      "この端末でパスワードを決めます。もうひとつの端末で、もらったIDといっしょに入力してください。"}},
    {"/delete/index_*",
     {"Before you delete your account",
      "Your name, your crew and all that you found will be gone, and nobody can bring them back."},
     {"アカウントを消すまえに", "名前も仲間も、見つけたものも、すべて消えます。もとにはもどせません。"}},
    {"/event/duels*",
     {"Duels",
      "A season lasts a week. Each duel takes a ticket; who wins climbs, who loses falls. On Monday all "
      "begin anew, and the reward of your league lies among your presents."},
     {"決闘",
      "シーズンは一週間。決闘にはチケットが一枚いります。勝てば上がり、負ければ下がります。月曜日にみんな新し"
      "くはじまり、リーグのごほうびがプレゼントにとどきます。"}},
    {"/event/giants*",
     {"The Lamp Whale",
      "It is too strong for one crew. All damage counts, whoever strikes it, and brings you points for your "
      "league."},
     {"ランプクジラの討伐",
      "ひとつの船ではかないません。だれがあたえたダメージも数えられ、リーグのポイントになります。"}},
    {"/event/harvest*",
     {"Feast at the Kilns",
      "Beyond the Whale Inlet quests for coins bring pumpkins. Some companions find more. Trade them before "
      "the feast is over."},
     {"かまどの収穫祭",
      "クジラの入り江の先では、コインの調査でかぼちゃが見つかります。多く見つける仲間もいます。祭りが終わるま"
      "えに交換しましょう。"}},
    {"/gacha/*",
     {"Shells",
      "Somebody waits in every shell, and joins your crew. The tenth of ten holds a good one, and the "
      "hundredth of all the best."},
     {"貝",
      "どの貝にもだれかが待っていて、仲間になります。10個まとめて開くと、10個目はよい子。100個目は、いちばん"
      "の子です。"}}};

// Stars on both sides of a title.
static constexpr const char* c_banner =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="170" viewBox="0 0 1080 170">
<path fill="#fff2c4" d="M60 20 L68 48 L96 56 L68 64 L60 92 L52 64 L24 56 L52 48 Z"/>
<path fill="#fff2c4" d="M1010 70 L1018 98 L1046 106 L1018 114 L1010 142 L1002 114 L974 106 L1002 98 Z"/>
</svg>)";

// Something huge comes up at night.
static constexpr const char* c_raid =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="800" height="360" viewBox="0 0 800 360">
<rect width="800" height="360" rx="28" fill="#2a3f78"/>
<circle cx="660" cy="84" r="44" fill="#ffe9a8"/>
<path fill="#1a2650" stroke="#0e1634" stroke-width="8" d="M150 290 C170 120 330 84 440 110 C580 142 620 230 640 290 Z"/>
<circle cx="286" cy="196" r="26" fill="#fffaec"/>
<circle cx="280" cy="198" r="12" fill="#c23a1c"/>
<path fill="#3f74c8" d="M0 262 Q50 232 100 262 T200 262 T300 262 T400 262 T500 262 T600 262 T700 262 T800 262 V332 Q800 360 772 360 H28 Q0 360 0 332 Z"/>
</svg>)";

// Those of explanations are of the game's own content.
static constexpr std::pair<const char*, const char*> c_tips[] = {
    {"/tips/place*", "map_piece"},      {"/tips/friends*", "friend"},     {"/tips/films*", "ticket"},
    {"/tips/raid*", "boss_lamp_whale"}, {"/tips/ranks*", "rank_mark_6"},  {"/tips/power*", "tab_explorer"},
    {"/event/whale*", "banner_whale"},  {"/event/feast*", "banner_feast"},
    {"/other/UI_Defeat*", "banner_elements"}};

static ApiAnswer PictureOf(platform::ByteView drawing) {
    const auto picture = platform::DrawVectorFile(drawing)->ToPng();
    return ApiAnswer::Plain({picture.begin(), picture.end()}, "image/png");
}

void ServeWebPages(GameServer& server, const std::string& contentFolder) {
    server.Handle("GET", "/banner/*",
                  [](const ApiRequest&) { return PictureOf(platform::BytesOf(c_banner)); });
    server.Handle("GET", "/other/*", [](const ApiRequest&) { return PictureOf(platform::BytesOf(c_raid)); });
    for (const auto& [path, drawing] : c_tips) {
        server.Handle("GET", path, [file = contentFolder + "/Art/" + drawing + ".svg"](const ApiRequest&) {
            return PictureOf(platform::File::ReadAllBytes(file));
        });
    }
    for (const auto& page : c_pages) {
        server.Handle("GET", page.path, [page](const ApiRequest& request) {
            const auto& text = request.path.find("_ja") == std::string::npos ? page.english : page.japanese;
            const std::string title = text.title;
            return ApiAnswer::Plain("<html><head><title>" + title + "</title></head><body><h1>" + title +
                                        "</h1><p>" + text.body + "</p></body></html>",
                                    "text/html; charset=utf-8");
        });
    }
}

}  // namespace server
