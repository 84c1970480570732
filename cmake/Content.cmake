# Turns SVG drawings into albums, the files from which the client loads its pictures. There is one album for
# each folder and scale.

find_program(RSVG_CONVERT rsvg-convert REQUIRED)

# Pixels per unit on phones that are 720, 1080 and 1600 pixels wide.
set(ART_SCALES 1.125 1.6875 2.5)

# Pictures and sounds are the same in every build, so only the release build makes them, and the other presets
# use its files.
set(ART_PRESET "" CACHE STRING "The preset whose pictures and sounds are used; empty to make them here")
set(CONTENT_BUILD ${PROJECT_BINARY_DIR})
if(ART_PRESET)
  set(CONTENT_BUILD ${PROJECT_SOURCE_DIR}/build/${ART_PRESET})
endif()
set(ART_FOLDER ${CONTENT_BUILD}/content/art)
set(DELIVERY_FOLDER ${CONTENT_BUILD}/content/delivery)

# add_art(content_art FROM ${CMAKE_CURRENT_SOURCE_DIR}/art TO ${ART_FOLDER}) makes an album from each folder
# in FROM, which must be an absolute path. It keeps the PNG of each picture, so that a change redraws only the
# pictures that it affects. SCALES replaces ART_SCALES.
function(add_art target)
  cmake_parse_arguments(ARG "" "FROM;TO" "SCALES" ${ARGN})
  if(NOT ARG_SCALES)
    set(ARG_SCALES ${ART_SCALES})
  endif()
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${ARG_FROM} ${ARG_FROM}/[!.]*.svg)
  list(TRANSFORM files REPLACE "\\.svg$" "")
  list(TRANSFORM files REPLACE "/.*" "" OUTPUT_VARIABLE albums)
  list(REMOVE_DUPLICATES albums)

  set(outputs)
  foreach(scale ${ARG_SCALES})
    set(drawn ${CMAKE_CURRENT_BINARY_DIR}/${target}/${scale})
    foreach(album ${albums})
      set(names ${files})
      list(FILTER names INCLUDE REGEX "^${album}/")
      set(pngs)
      foreach(name ${names})
        set(png ${drawn}/${name}.png)
        get_filename_component(folder ${png} DIRECTORY)
        file(MAKE_DIRECTORY ${folder})
        add_custom_command(OUTPUT ${png}
          COMMAND ${RSVG_CONVERT} --zoom ${scale} ${ARG_FROM}/${name}.svg -o ${png}
          DEPENDS ${ARG_FROM}/${name}.svg
          COMMENT "Drawing ${name} at ${scale}" VERBATIM)
        list(APPEND pngs ${png})
      endforeach()
      set(output ${ARG_TO}/${album}@${scale}.album)
      add_custom_command(OUTPUT ${output} BYPRODUCTS ${ARG_TO}/${album}@${scale}.json
        COMMAND album ${output} ${scale} ${ARG_FROM} ${drawn} ${names}
        DEPENDS album ${pngs}
        COMMENT "Packing ${album} at ${scale}" VERBATIM)
      list(APPEND outputs ${output})
    endforeach()
  endforeach()
  add_custom_target(${target} ALL DEPENDS ${outputs})
  set_target_properties(${target} PROPERTIES ALBUMS "${outputs}")
endfunction()
