# How every folder of the project becomes a target. A folder's CMakeLists.txt is one line:
#   project_library(engine_audio USES engine_core Vorbis)
# takes all *.cpp of the folder (and of the folders below it that have no CMakeLists.txt of their own).

add_library(project_options INTERFACE)
target_include_directories(project_options INTERFACE ${CMAKE_SOURCE_DIR})
# As some libraries ask for these, all do: the standard headers are parsed once for everybody.
target_compile_definitions(project_options INTERFACE _REENTRANT)
target_compile_options(project_options INTERFACE -pthread)
# No contraction of a*b+c: play must compute the same numbers on every machine.
target_compile_options(project_options INTERFACE -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers
                       -ffp-contract=off)
# The standard library's own std::stable_sort calls what it marks as deprecated, and clang 19 reports that.
target_compile_options(project_options INTERFACE -U__DEPRECATED)
target_link_options(project_options INTERFACE -fuse-ld=mold)
if(SANITIZE)
  target_compile_options(project_options INTERFACE -Og -g1 -fsanitize=address,undefined -fno-omit-frame-pointer)
  target_link_options(project_options INTERFACE -fsanitize=address,undefined)
endif()

# Neighbours read the same headers: four at a time compile in half the time. Who edits one source all day, or headers
# used all over, configures with -DCMAKE_UNITY_BUILD=OFF.
set(CMAKE_UNITY_BUILD ON CACHE BOOL "Compile neighbouring sources together")
set(CMAKE_UNITY_BUILD_BATCH_SIZE 4)

find_program(CCACHE ccache)
if(CCACHE)
  # The same sources compiled in another checkout are found again.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  # CMake's own options hold the checkout's path.
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)
endif()

function(project_sources out)
  file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
  file(GLOB_RECURSE nested CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*/CMakeLists.txt)
  foreach(list ${nested})
    get_filename_component(folder ${list} DIRECTORY)
    list(FILTER found EXCLUDE REGEX "^${folder}/")
  endforeach()
  set(${out} ${found} PARENT_SCOPE)
endfunction()

# The standard headers that nearly every source includes, parsed once: a small source compiles in a third of the time.
# Sources still include what they use.
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/StandardHeaders.cpp CONTENT "")
add_library(standard_headers OBJECT ${CMAKE_BINARY_DIR}/StandardHeaders.cpp)
target_link_libraries(standard_headers PRIVATE project_options)
target_precompile_headers(standard_headers PRIVATE <algorithm> <cmath> <coroutine> <map> <memory> <optional> <span>
                          <stdexcept> <string> <string_view> <unordered_map> <utility> <vector>)
get_target_property(precompiled standard_headers PRECOMPILE_HEADERS)
file(WRITE ${CMAKE_BINARY_DIR}/CMakeFiles/standard_headers.dir/cmake_pch.hxx.pch.sum
     "${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_BUILD_TYPE} ${SANITIZE} ${precompiled}")

function(project_library name)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  project_sources(sources)
  set(types ${sources})
  list(FILTER types INCLUDE REGEX "/Types\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "/Types\\.cpp$")
  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC project_options ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM standard_headers)
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE project_options ${ARG_USES})
  endif()
  if(types)
    # What content can name: nobody calls it, so every program that uses the folder is given it as it is.
    add_library(${name}_types OBJECT ${types})
    target_link_libraries(${name}_types PRIVATE project_options ${ARG_USES})
    target_precompile_headers(${name}_types REUSE_FROM standard_headers)
    set_target_properties(${name}_types PROPERTIES UNITY_BUILD OFF)
    target_sources(${name} INTERFACE
                   $<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>:$<TARGET_OBJECTS:${name}_types>>)
  endif()
endfunction()

# One line a folder for lists that would only repeat what lies there.
function(add_folders)
  file(GLOB folders CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*/CMakeLists.txt)
  foreach(list ${folders})
    get_filename_component(folder ${list} DIRECTORY)
    add_subdirectory(${folder})
  endforeach()
endfunction()

function(project_program name)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  project_sources(sources)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE project_options ${ARG_USES})
  target_precompile_headers(${name} REUSE_FROM standard_headers)
  if(SANITIZE)
    target_sources(${name} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/Sanitizers.cpp)
  endif()
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
endfunction()

# One test program a folder; CTest runs it from the source folder, so that fixtures are found beside the tests.
function(project_tests name)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  project_program(${name} USES ${ARG_USES} GTest::gtest GTest::gtest_main)
  add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})
endfunction()
