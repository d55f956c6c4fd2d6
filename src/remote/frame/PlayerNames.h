#pragma once

namespace platform {
class RecordType;
}

namespace game::remote {

// Players choose their names, and a server may know stranger ones than this game allows. In an answer they
// all become plain text, which no markup can hide in.
void MakeNamesPlain(const platform::RecordType& type, void* answer);

}  // namespace game::remote
