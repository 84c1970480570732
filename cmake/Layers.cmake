# Each second-level folder is one library, named after its path. Its links state what it may use.

set(PRECOMPILED
  <algorithm> <array> <atomic> <chrono> <cmath> <cstdint> <functional> <map> <memory> <mutex> <optional>
  <span> <sstream> <string> <string_view> <unordered_map> <utility> <variant> <vector>)

# Compiled once for all layers, and once more with GoogleTest for all tests.
add_library(precompiled OBJECT ${CMAKE_CURRENT_LIST_DIR}/precompiled.cpp)
target_link_libraries(precompiled PRIVATE project_options)
target_precompile_headers(precompiled PRIVATE ${PRECOMPILED})

# add_layer(engine_canvas USES engine_core engine_data PRIVATE PkgConfig::X)
function(add_layer name)
  cmake_parse_arguments(ARG "" "" "USES;PRIVATE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources)
    add_library(${name} INTERFACE)
    return()
  endif()
  add_library(${name} ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  target_link_libraries(${name} PUBLIC project_options ${ARG_USES} PRIVATE ${ARG_PRIVATE})
  target_precompile_headers(${name} REUSE_FROM precompiled)
endfunction()

# Each test runs in at least one of three builds: tests_memory under the address and undefined-behaviour sanitizers,
# tests_threads under the thread sanitizer, and tests_played in the players' build.
add_custom_target(tests_memory)
add_custom_target(tests_threads)
add_custom_target(tests_played)

# add_layer_tests(engine_core_tests USES engine_core RUNS memory threads): every .cpp beside the calling file,
# run by CTest. SHARDS 4 runs a long one in four parts side by side.
function(add_layer_tests name)
  cmake_parse_arguments(ARG "" "SHARDS" "USES;RUNS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE project_options ${ARG_USES} GTest::gtest GTest::gtest_main)
  target_precompile_headers(${name} REUSE_FROM precompiled_tests)
  if(NOT ARG_SHARDS)
    set(ARG_SHARDS 1)
  endif()
  foreach(shard RANGE 1 ${ARG_SHARDS})
    set(test ${name})
    if(ARG_SHARDS GREATER 1)
      string(APPEND test _${shard})
    endif()
    math(EXPR index "${shard} - 1")
    add_test(NAME ${test} COMMAND ${name} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    # The time is only for what hangs: sanitizers slow a screen's tests down several times, and all run at once.
    # As it is, the address sanitizer takes half of its time to fill what is new and to keep what was freed.
    set(environment GTEST_TOTAL_SHARDS=${ARG_SHARDS} GTEST_SHARD_INDEX=${index}
      ASAN_OPTIONS=quarantine_size_mb=32:max_malloc_fill_size=0:malloc_context_size=8
      TSAN_OPTIONS=suppressions=${PROJECT_SOURCE_DIR}/cmake/tsan.supp)
    set_tests_properties(${test} PROPERTIES TIMEOUT 900 LABELS "${ARG_RUNS}" ENVIRONMENT "${environment}")
  endforeach()
  foreach(label ${ARG_RUNS})
    add_dependencies(tests_${label} ${name})
  endforeach()
endfunction()
