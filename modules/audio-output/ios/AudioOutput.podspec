Pod::Spec.new do |s|
  s.name           = 'AudioOutput'
  s.version        = '1.0.0'
  s.summary        = 'Sends the sound of the phone to another device'
  s.author         = 'Lumora'
  s.homepage       = 'https://lumora.example'
  s.license        = 'UNLICENSED'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { :path => '.' }
  s.static_framework = true
  s.source_files   = '**/*.swift'

  s.dependency 'ExpoModulesCore'
end
