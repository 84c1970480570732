# Compiler and linker options for every target of the project.

find_program(CCACHE ccache)
if(CCACHE)
  # Without this tolerance, ccache never finds anything that uses a precompiled header.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")

set(SANITIZE "" CACHE STRING "address;undefined or thread")

add_library(project_options INTERFACE)
target_include_directories(project_options INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_options(project_options INTERFACE
  -pthread  # some libraries require it, and a precompiled header only works with the same options everywhere
  -Wall -Wextra -Wpedantic -Werror -Wnon-virtual-dtor -Woverloaded-virtual -Wno-missing-field-initializers
  # Sources that are compiled together may each define their own constants and private types, which then
  # shadow each other.
  $<$<NOT:$<BOOL:${CMAKE_UNITY_BUILD}>>:-Wshadow>
  -Wno-deprecated-declarations  # for the standard library's own headers
  "SHELL:-Xclang -fno-pch-timestamp")  # ccache compares the contents instead
# Exports all symbols, because call stacks in the log take the names of functions from them.
target_link_options(project_options INTERFACE -rdynamic)
target_link_options(project_options INTERFACE -fuse-ld=lld)
if(SANITIZE)
  list(JOIN SANITIZE "," sanitizers)
  add_compile_options(-fsanitize=${sanitizers} -fno-omit-frame-pointer -fno-sanitize-recover=all)
  # Finds what no sanitizer sees: reading an empty optional, or an element between a vector's size and its
  # capacity.
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_link_options(-fsanitize=${sanitizers})
endif()

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
