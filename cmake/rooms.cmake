# A room is one folder of sources and one target. What follows CALLS are the rooms and libraries that it may
# use: these lines are the map of the house, and it has no cycles.
#
#   room(core CALLS platform_io pugixml::pugixml OpenSSL::Crypto)
function(room name)
    cmake_parse_arguments(ROOM "" "FOLDER" "CALLS" ${ARGN})
    if(NOT ROOM_FOLDER)
        set(ROOM_FOLDER ${name})
    endif()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${ROOM_FOLDER}/*.cpp ${ROOM_FOLDER}/*.h)
    if(NOT sources)
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${ROOM_CALLS})
        return()
    endif()
    add_library(${name} STATIC ${sources})
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ROOM_CALLS})
endfunction()

# The tests of one room: tests/NAME/*.cpp become one program, and each case runs in a process of its own.
function(room_tests name)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${name}/*.cpp ${name}/*.h)
    if(NOT sources)
        return()
    endif()
    add_executable(test_${name} ${sources})
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_compile_options(test_${name} PRIVATE $<$<CONFIG:Release>:-O1>)  # what runs once needs no more
    target_link_libraries(test_${name} PRIVATE ${ARGN} fresh_folder GTest::gmock GTest::gtest GTest::gtest_main)
    target_compile_definitions(test_${name} PRIVATE KV_SOURCE_DIR="${CMAKE_SOURCE_DIR}"
                                                    KV_SHOTS_DIR="${CMAKE_SOURCE_DIR}/build/shots")
    gtest_discover_tests(test_${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120 TEST_PREFIX "${name}."
                         PROPERTIES TIMEOUT 600 ENVIRONMENT SDL_VIDEODRIVER=offscreen
                                    ENVIRONMENT_MODIFICATION SDL_AUDIODRIVER=set:dummy)
endfunction()

# Headers see only the names of the texts, as TEXT_NAME(SYS_8) in core/TextNames.inc: a changed word compiles little.
function(text_names room)
    set(texts ${CMAKE_SOURCE_DIR}/assets/texts/texts.inc)
    set(names ${CMAKE_CURRENT_BINARY_DIR}/core/TextNames.inc)
    set(script ${CMAKE_SOURCE_DIR}/cmake/text_names.cmake)
    add_custom_command(OUTPUT ${names} DEPENDS ${texts} ${script} VERBATIM
                       COMMAND ${CMAKE_COMMAND} -D TEXTS=${texts} -D NAMES=${names} -P ${script})
    target_sources(${room} PRIVATE ${names})
    target_include_directories(${room} PUBLIC ${CMAKE_CURRENT_BINARY_DIR})
endfunction()
