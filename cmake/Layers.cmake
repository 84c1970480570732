# Each second-level folder of the engine, the framework, the game, the client and `platform` is one library,
# named after its path. It may include only what it links to.

# Compiles a header once for all targets that reuse it:
# add_precompiled(precompiled_client client/Precompiled.h USES x)
function(add_precompiled name header)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  add_library(${name} OBJECT ${PROJECT_SOURCE_DIR}/cmake/precompiled.cpp)
  target_link_libraries(${name} PRIVATE project_options ${ARG_USES})
  target_precompile_headers(${name} PRIVATE "${PROJECT_SOURCE_DIR}/${header}")
endfunction()
add_precompiled(precompiled cmake/Precompiled.h)
# A folder may set another precompiled header for its own libraries.
set(LAYERS_PRECOMPILED precompiled)

# Adds the calling folder's library:
# add_layer(engine_canvas USES engine_core engine_data PRIVATE PkgConfig::X)
function(add_layer name)
  cmake_parse_arguments(ARG "" "" "USES;PRIVATE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS [!.]*.cpp [!.]*.h)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources)
    add_library(${name} INTERFACE)
    return()
  endif()
  add_library(${name} ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  target_link_libraries(${name} PUBLIC project_options ${ARG_USES} PRIVATE ${ARG_PRIVATE})
  target_precompile_headers(${name} REUSE_FROM ${LAYERS_PRECOMPILED})
endfunction()

find_program(ADDR2LINE addr2line REQUIRED)

# Each test program runs in at least one of three builds: tests_memory under the address and
# undefined-behaviour sanitizers, tests_threads under the thread sanitizer, and tests_played in the release
# build, which players get.
add_custom_target(tests_memory)
add_custom_target(tests_threads)
add_custom_target(tests_played)

# add_layer_tests(engine_core_tests USES engine_core RUNS memory threads) builds a test program from all .cpp
# files of the calling folder and adds it to CTest. SHARDS 4 splits a long one into four parts that run in
# parallel.
function(add_layer_tests name)
  cmake_parse_arguments(ARG "" "SHARDS" "USES;RUNS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS [!.]*.cpp [!.]*.h)
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE project_options ${ARG_USES} tests_program)
  if("tests_game" IN_LIST ARG_USES)
    target_precompile_headers(${name} REUSE_FROM precompiled_game_tests)
  else()
    target_precompile_headers(${name} REUSE_FROM precompiled_tests)
  endif()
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
    # The timeout is only meant for tests that hang: sanitizers make a screen's tests several times slower,
    # and all programs run at once. With its default options the address sanitizer would spend half of its
    # time filling new memory and keeping freed memory. It would also report developer_tools, which replaces
    # parts of the game on purpose.
    set(sanitizer external_symbolizer_path=${ADDR2LINE})
    set(environment GTEST_TOTAL_SHARDS=${ARG_SHARDS} GTEST_SHARD_INDEX=${index}
      ASAN_OPTIONS=${sanitizer}:detect_odr_violation=1:quarantine_size_mb=32:max_malloc_fill_size=0:malloc_context_size=8
      LSAN_OPTIONS=suppressions=${PROJECT_SOURCE_DIR}/cmake/lsan.supp
      TSAN_OPTIONS=${sanitizer}:suppressions=${PROJECT_SOURCE_DIR}/cmake/tsan.supp)
    set_tests_properties(${test} PROPERTIES TIMEOUT 900 LABELS "${ARG_RUNS}" ENVIRONMENT "${environment}")
  endforeach()
  foreach(label ${ARG_RUNS})
    add_dependencies(tests_${label} ${name})
  endforeach()
endfunction()
