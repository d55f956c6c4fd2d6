# Writes the header that tells from which commit the programs are built; it changes only with the commit.
execute_process(COMMAND git describe --always --dirty --abbrev=12 WORKING_DIRECTORY ${SOURCE}
                OUTPUT_VARIABLE COMMIT OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(NOT COMMIT)
    set(COMMIT "no commit")
endif()
configure_file(${SOURCE}/tools/Commit.h.in ${HEADER} @ONLY)
