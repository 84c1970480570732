# How every target of the project is compiled.

find_program(CCACHE ccache)
if(CCACHE)
  # Without this tolerance nothing that uses a precompiled header is ever found again.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")

set(SANITIZE "" CACHE STRING "address;undefined or thread")

add_library(project_options INTERFACE)
target_include_directories(project_options INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_options(project_options INTERFACE
  -pthread  # some libraries ask for it, and a precompiled header serves only those who do as it did
  -Wall -Wextra -Wpedantic -Werror -Wnon-virtual-dtor -Woverloaded-virtual -Wno-missing-field-initializers
  # Sources that are compiled together may each have constants and private types of their own.
  $<$<NOT:$<BOOL:${CMAKE_UNITY_BUILD}>>:-Wshadow>
  -Wno-deprecated-declarations  # the standard library's own
  "SHELL:-Xclang -fno-pch-timestamp")  # ccache compares what is in them
# Call stacks in the log name functions by what the program exports.
target_link_options(project_options INTERFACE -rdynamic)
target_link_options(project_options INTERFACE -fuse-ld=lld)
if(SANITIZE)
  list(JOIN SANITIZE "," sanitizers)
  add_compile_options(-fsanitize=${sanitizers} -fno-omit-frame-pointer -fno-sanitize-recover=all)
  # What no sanitizer sees: an empty optional that is read, a place in a vector between its size and its capacity.
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_link_options(-fsanitize=${sanitizers})
endif()

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
