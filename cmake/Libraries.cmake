find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(CURL REQUIRED)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2 SDL2_image freetype2 harfbuzz icu-uc sndfile)
pkg_check_modules(BULLET REQUIRED IMPORTED_TARGET bullet)
pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)
find_library(SIMDJSON simdjson REQUIRED)
find_library(ASTCENC astcenc REQUIRED)
find_library(DETOUR Detour REQUIRED)
find_library(DETOUR_CROWD DetourCrowd REQUIRED)
find_library(RECAST Recast REQUIRED)

# Everything the platform floor stands on; other floors see it only through the platform's headers.
add_library(game_libraries INTERFACE)
target_include_directories(game_libraries INTERFACE ${CMAKE_SOURCE_DIR}/src)
target_include_directories(game_libraries SYSTEM INTERFACE /usr/include/recastnavigation)
target_link_libraries(game_libraries INTERFACE
    Threads::Threads OpenSSL::SSL OpenSSL::Crypto ZLIB::ZLIB CURL::libcurl PkgConfig::SDL2 PkgConfig::BULLET
    ${SIMDJSON} ${ASTCENC} ${DETOUR} ${DETOUR_CROWD} ${RECAST})
