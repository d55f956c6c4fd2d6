#pragma once

#include "data/requests/PictureBookRequests.h"
#include "data/requests/UserRequests.h"
#include "net/api/Endpoints.h"
#include "server/game/Visit.h"

// The player's picture book: whom he has met, and how far each sea is surveyed. It never forgets anybody.
namespace server {

// Each looks at what the player owns now and gives what has changed since.
std::vector<game::data::UserPictureBookCharacter> MeetCharacters(Visit& visit);
std::vector<game::data::UserPictureBookOrnament> MeetOrnaments(Visit& visit);
std::vector<game::data::UserPictureBook> SurveyBooks(Visit& visit);

game::data::UserPictureBookProgress BookProgress(const Visit& visit);

game::data::EmptyResponse ReadBookEntry(Visit& visit,
                                        const game::data::PictureBookReadContentsPostRequest& request);
// Enters in the book whom the player has discovered, and gives each reward once.
game::data::PictureBookUpdateAreaPostDefaultResponse UpdateBookArea(
    Visit& visit, const game::data::PictureBookUpdateAreaPostRequest& request);

// Every answer that has room for news of the book tells them; the first one of a visit tells everything.
template <class Response>
void TellBook(Visit& visit, Response& response) {
    if constexpr (requires { response.UserPictureBookCharacters; }) {
        response.UserPictureBookCharacters = MeetCharacters(visit);
        response.UserPictureBookOrnaments = MeetOrnaments(visit);
        response.UserPictureBooks = SurveyBooks(visit);
    } else if constexpr (requires { response.UpdateUserPictureBooks; }) {
        // Not before somebody is in the book: the game asks for several things at once.
        if (!visit.player.BookCharacters.empty()) response.UpdateUserPictureBooks = SurveyBooks(visit);
    }
    if constexpr (std::is_same_v<Response, game::data::UserDataAllGetDefaultResponse>) {
        response.UserPictureBookCharacters = visit.player.BookCharacters;
        response.UserPictureBookOrnaments = visit.player.BookOrnaments;
        response.UserPictureBooks = visit.player.Books;
    }
    if constexpr (requires { response.UserPictureBookProgress; })
        response.UserPictureBookProgress = BookProgress(visit);
}

}  // namespace server
